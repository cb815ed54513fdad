import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';

@Component({
  selector: 'app-session-priorities',
  imports: [DialogHeadComponent, TranslatePipe],
  template: `
    <lib-dialog-head (close)="displayModal().hide()">
      <h2>{{ 'preferences.schedule.sessionPriorities' | translate }}</h2>
    </lib-dialog-head>
    <div class="form">
      @for (priority of ['1', '2', '3', '4-6']; track priority) {
        <section class="prose">
          <h3>{{ 'preferences.schedule.priority' | translate }} {{ priority }}</h3>
          <p>{{ 'preferences.schedule.priority' + ($index + 1) | translate }}</p>
        </section>
      }
    </div>
  `,
})
export class SessionPrioritiesComponent {
  readonly displayModal = input.required<DisplayModal>();
}
