import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';

/** Explains the ratings: in a dialog or, on a phone, in place of the page. */
@Component({
  selector: 'lib-quellspan-modal',
  imports: [DialogHeadComponent, TranslatePipe],
  templateUrl: './quellspan-modal.component.html',
  styles: `
    :host {
      display: block;
    }
    .text {
      display: grid;
      gap: var(--s3);
      font: var(--type-small);
    }
    lib-dialog-head + .text {
      max-height: 60vh;
      overflow-y: auto;
    }
    h3 {
      margin-top: var(--s2);
    }
    .btn-link {
      margin-top: var(--s3);
      font-style: italic;
    }
  `,
})
export class QuellspanModalComponent {
  readonly displayModal = input<DisplayModal>();
  readonly isRunQor = input(false);
  readonly modalHide = output<boolean>();

  protected readonly metrics = [
    ['ASpW', 'aerobicStressPerWeek'],
    ['ASpM', 'aerobicStressPerMonth'],
    ['TSpS', 'thresholdStressPerSession'],
    ['TSpW', 'thresholdStressPerWeek'],
    ['TSpM', 'thresholdStressPerMonth'],
    ['MSpS', 'muscularStressPerSession'],
    ['MSpM', 'muscularStressPerMonth'],
    ['NSpS', 'neuralStressPerSession'],
    ['NSpM', 'neuralStressPerMonth'],
  ];
}
