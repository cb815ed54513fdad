import { Component, input } from '@angular/core';
import { environment } from '#environment';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';

/** Explains the stress value. The text is always in English. */
@Component({
  selector: 'app-ulv-info',
  imports: [DialogHeadComponent],
  host: { id: 'ulvInfoModal', lang: 'en' },
  template: `
    <lib-dialog-head (close)="displayModal().hide()"><h2>Ulvaric™</h2></lib-dialog-head>
    <p>
      Ulvaric™ (ULV™) is a method of quantifying the physiological stress from a training session. It considers the
      session’s discipline type, environment, intensity distribution, intensity levels, intensity durations, and your
      Quellspan™ or your ability to absorb training stress.
      @if (articleUrl) {
        <a target="_blank" rel="noopener noreferrer" [href]="articleUrl">Learn more</a>.
      }
    </p>
  `,
})
export class UlvInfoComponent {
  readonly displayModal = input.required<DisplayModal>();

  protected readonly articleUrl = environment.STRESS_ARTICLE_URL;
}
