import { Component, computed, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { followOwnWidth } from '#core/platform/follow-own-width';
import type { AssessedDiscipline, QorScoreRecord } from '../../assessment.records';
import { gaugeGeometry, USUAL_WIDTH } from './gauge-geometry';

/** The smallest width, in pixels, in which the ring can be drawn. A hidden container has a width of 0. */
const LEAST_WIDTH = 60;

let gauges = 0;

/** A gauge with one discipline's score and the name of its level, as wide as its container. */
@Component({
  selector: 'lib-korvid-details-score',
  imports: [TranslatePipe],
  templateUrl: './korvid-details-score.component.html',
  styleUrl: './korvid-details-score.component.css',
})
export class KorvidDetailsScoreComponent {
  readonly discipline = input.required<AssessedDiscipline>();
  readonly currentAssessment = input<QorScoreRecord | null>();
  readonly isEqualized = input(false);
  readonly isForLightBackground = input(false);
  readonly nonFilledColor = input('#eceef0');
  readonly equalizedIndicatorColor = input('#4c4c4c');
  readonly nonFilledCircleOpacity = input<number | string>(1);
  /** Has no effect: the container sets the size. */
  readonly size = input<unknown>();

  private readonly width = signal(USUAL_WIDTH);

  protected readonly gradientId = `score-gauge-${++gauges}`;
  protected readonly currentAssessmentQor = computed(
    () => this.currentAssessment()?.[this.isEqualized() ? 'equalizedQor' : 'qor'] ?? '',
  );
  protected readonly currentAssessmentPerformanceLevelName = computed(
    () => this.currentAssessment()?.[this.isEqualized() ? 'equalizedPerformanceLevel' : 'performanceLevel'] ?? '',
  );
  protected readonly geometry = computed(() => gaugeGeometry(this.width(), Number(this.currentAssessmentQor()) || 0));

  constructor() {
    followOwnWidth((width) => {
      if (width >= LEAST_WIDTH) this.width.set(width);
    });
  }
}
