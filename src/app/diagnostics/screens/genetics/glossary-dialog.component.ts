import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { GeneticsGlossaryComponent } from './genetics-glossary.component';

@Component({
  selector: 'genetics-glossary-dialog',
  imports: [DialogHeadComponent, GeneticsGlossaryComponent, TranslatePipe],
  template: `
    <lib-dialog-head (close)="acknowledged.emit(); displayModal().hide()">
      @if (isFirstView()) {
        <h2 lang="en">Important Genetic Information</h2>
      } @else {
        <h2>{{ 'lib.genovara.importantGeneticInformation' | translate }}</h2>
      }
    </lib-dialog-head>
    <genetics-glossary tabindex="0" />
  `,
  styles: 'genetics-glossary { max-height: 70dvh; overflow-y: auto; }',
})
export class GlossaryDialogComponent {
  readonly displayModal = input.required<DisplayModal>();
  readonly isFirstView = input(false);
  /** Emits when the dialog is closed with its button, but not with Escape or by a click outside. */
  readonly acknowledged = output();
}
