import { Component, computed, input } from '@angular/core';
import { injectMemberDate } from '#core/time/member-date';
import { CustomTooltipDirective } from '#library/tooltip/custom-tooltip.directive';
import type { WeekScore } from './score-rules';

/** A line chart of weekly scores, which skips weeks without one. Each week has a tooltip with its dates and score. */
@Component({
  selector: 'app-score-sparkline',
  imports: [CustomTooltipDirective],
  template: `
    <svg class="plot is-spark" viewBox="0 0 100 100" preserveAspectRatio="none" aria-hidden="true">
      @if (line(); as line) {
        <path class="area" [attr.d]="line + 'V100H' + scored()[0]!.x + 'z'" />
        <path [attr.d]="line" />
      }
    </svg>
    <div class="weeks">
      @for (point of points(); track $index) {
        <span role="img" tabindex="0" [attr.aria-label]="point.text" [customTooltip]="point.text" placement="top">
          @if (point.y !== undefined) {
            <i class="dot" [style.top.%]="point.y"></i>
          }
        </span>
      }
    </div>
  `,
  styles: `
    :host {
      position: relative;
      --c: var(--text);
    }
    .area {
      --c: var(--sunken);
    }
    .weeks {
      position: absolute;
      inset: 0;
      display: flex;
    }
    span {
      position: relative;
      flex: 1;
      border-radius: var(--r1);
    }
    .dot {
      position: absolute;
      left: 50%;
      translate: -50% -50%;
      scale: 0.6;
    }
    span:is(:hover, :focus) > .dot {
      scale: 1;
    }
  `,
})
export class ScoreSparklineComponent {
  private readonly memberDate = injectMemberDate();

  readonly weeks = input.required<WeekScore[]>();

  protected readonly points = computed(() =>
    this.weeks().map(({ start, end, score }, index, { length }) => ({
      x: ((index + 0.5) * 100) / length,
      y: score === undefined ? undefined : 96 - 0.92 * Math.min(Math.max(score, 0), 100),
      text: `${this.memberDate(start, 'shortDigits')}~${this.memberDate(end, 'shortDigits')}: ${score ?? '–'}`,
    })),
  );
  protected readonly scored = computed(() => this.points().filter(({ y }) => y !== undefined));
  protected readonly line = computed(() =>
    this.scored()
      .map(({ x, y }, index) => `${index ? 'L' : 'M'}${x} ${y}`)
      .join(''),
  );
}
