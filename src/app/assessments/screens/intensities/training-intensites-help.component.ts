import { Component, input } from '@angular/core';
import { environment } from '#environment';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { KorvidVideoComponent } from '#library/video/korvid-video.component';

@Component({
  selector: 'app-training-intensites-help',
  imports: [DialogHeadComponent, KorvidVideoComponent],
  template: `
    <lib-dialog-head (close)="closeModal()"><h2 lang="en">Training Intensities</h2></lib-dialog-head>
    @if (video) {
      <lib-korvid-video [url]="video" />
    }
    @for (paragraph of paragraphs; track $index) {
      <p lang="en">
        @for (piece of paragraph; track $index) {
          @if (piece.address) {
            <a [href]="piece.address" [textContent]="piece.text"></a>
          } @else {
            <span [textContent]="piece.text"></span>
          }
        }
      </p>
    }
  `,
})
export class TrainingIntensitesHelpComponent {
  readonly displayModal = input<DisplayModal>();

  protected readonly video = environment.INTENSITIES_VIDEO_URL;
  protected readonly paragraphs: { text: string; address?: string }[][] = [
    [
      { text: 'Your training intensities (or zones) are calculated based on your ' },
      { text: 'swim', address: environment.SWIM_ASSESSMENT_ARTICLE_URL },
      { text: ', ' },
      { text: 'bike', address: environment.BIKE_ASSESSMENT_ARTICLE_URL },
      { text: ', and ' },
      { text: 'run', address: environment.RUN_ASSESSMENT_ARTICLE_URL },
      { text: ' performance assessments.' },
    ],
    [
      { text: 'These intensities will change based on your environment. \u00a0' },
      { text: 'The training intensities shown on the Training Intensities page and your Training Schedule ' },
      { text: "by default are based on your current environment using Korvid's " },
      { text: 'C-Vent Technology', address: environment.CALVENT_ARTICLE_URL },
      { text: '. \u00a0You can edit the T.H.E.N parameters shown\u00a0on the Training Intensities panel ' },
      { text: 'to calculate appropriate training intensities for a specific environment.' },
    ],
    [{ text: 'See also: ' }, { text: 'Calvent™ Technology', address: environment.CALVENT_ARTICLE_URL }],
  ];

  protected closeModal(): void {
    this.displayModal()?.hide();
  }
}

export const HELP_DIALOG = { panelClass: ['modal-lg', 'dialog-lg'] };
