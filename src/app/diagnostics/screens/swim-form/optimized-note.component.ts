import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { DisplayModal } from '#core/dialogs/dialog.service';

@Component({
  selector: 'app-optimized-note',
  imports: [TranslatePipe],
  template: `
    <h2>{{ 'diagnotics.swimform.optimized' | translate }}</h2>
    <p>{{ 'diagnotics.swimform.korvidOptmizingDrills' | translate }}</p>
    <button type="button" class="btn btn-link" (click)="displayModal().hide()">{{ 'dismiss' | translate }}</button>
  `,
})
export class OptimizedNoteComponent {
  readonly displayModal = input.required<DisplayModal>();
}
