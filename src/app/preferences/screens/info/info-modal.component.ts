import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';

/** The message keys for an explanation. */
export interface Explanation {
  title: string;
  text: string;
  points?: readonly string[];
}

@Component({
  selector: 'app-preferences-info-modal',
  imports: [DialogHeadComponent, TranslatePipe],
  template: `
    <lib-dialog-head (close)="displayModal().hide()">
      <h2>{{ explanation().title | translate }}</h2>
    </lib-dialog-head>
    <p>{{ explanation().text | translate }}</p>
    @if (explanation().points; as points) {
      <ul>
        @for (point of points; track point) {
          <li>{{ point | translate }}</li>
        }
      </ul>
    }
  `,
  styles: `
    ul {
      padding-left: var(--s5);
      color: var(--text-soft);
      list-style: disc;
    }
    li {
      margin-top: var(--s2);
    }
  `,
})
export class InfoModalComponent {
  readonly explanation = input.required<Explanation>();
  readonly displayModal = input.required<DisplayModal>();
}
