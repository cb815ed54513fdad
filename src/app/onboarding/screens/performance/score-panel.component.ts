import { Component, input } from '@angular/core';
import type { QorScoreRecord } from '#assessments/assessment.records';
import { KorvidDetailsScoreComponent } from '#assessments/widgets/score-gauge/korvid-details-score.component';
import type { Discipline } from './performance.records';

/** How many milliseconds the spinner stays after the answer has arrived, so that it doesn't just flash. */
export const SCORE_PAUSE_MS = 500;

/** A discipline's equalized score on a dark background. */
@Component({
  selector: 'app-score-panel',
  imports: [KorvidDetailsScoreComponent],
  template: `
    <ng-content />
    <lib-korvid-details-score
      nonFilledColor="#546268"
      equalizedIndicatorColor="#fff"
      [discipline]="discipline()"
      [currentAssessment]="assessment()"
      [isEqualized]="true"
      [nonFilledCircleOpacity]="trackOpacity()"
    />
  `,
  styles: `
    :host {
      display: grid;
      justify-items: center;
      gap: var(--s3);
      padding: var(--s5);
      border-radius: var(--r3);
      background: var(--ink);
      color: var(--on-ink);
    }
    lib-korvid-details-score {
      max-width: 300px;
    }
  `,
})
export class ScorePanelComponent {
  readonly discipline = input.required<Discipline>();
  readonly assessment = input.required<QorScoreRecord>();
  readonly trackOpacity = input(0.7);
}
