import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type ChartType, getClosestPercentage, LEVELS, sanitizeResult } from '../../genetics/results';

interface Arc {
  /** In percent of the whole arc. */
  from: number;
  to: number;
  color: string;
}

const COLORS: Record<ChartType, string> = {
  power: 'var(--z5)',
  aerobic: 'var(--z2)',
  recovery: 'var(--success)',
  injury: 'var(--attention)',
};
const ENDURANCE = 'var(--z1)';

/** A category's result as an arc: power against endurance, or five steps that are filled up to a level. */
@Component({
  selector: 'gauge-chart-svg',
  imports: [TranslatePipe],
  template: `
    <svg viewBox="0 0 270 270" aria-hidden="true">
      @for (arc of arcs(); track $index) {
        <path
          d="M48.7 221.3A122 122 0 1 1 221.3 221.3"
          pathLength="100"
          [style.stroke]="arc.color"
          [attr.stroke-dasharray]="arc.to - arc.from + ' 200'"
          [attr.stroke-dashoffset]="-arc.from"
        />
      }
    </svg>
    <div class="words">
      <h2>{{ title() }}</h2>
      @if (chartType() !== 'power') {
        <p class="level">{{ effectScoreDisplayString() }}</p>
      } @else if (hasResult()) {
        <p class="shares">
          <span [style.--c]="colors.power"
            >{{ 'lib.genovara.power' | translate }} <b>{{ power() }}%</b></span
          >
          <span [style.--c]="endurance"
            >{{ 'Endurance' | translate }} <b>{{ 100 - power() }}%</b></span
          >
        </p>
      }
    </div>
  `,
  styles: `
    :host {
      position: relative;
      display: block;
      width: 270px;
      max-width: 100%;
      margin-inline: auto;
    }
    svg {
      display: block;
      fill: none;
      stroke-width: 18;
    }
    .words {
      position: absolute;
      top: 55%;
      left: 50%;
      display: grid;
      gap: var(--s2);
      width: 190px;
      translate: -50% -50%;
      text-align: center;
    }
    h2 {
      font: var(--type-strong);
    }
    .level,
    b {
      font: var(--type-h1);
    }
    .level {
      text-transform: uppercase;
    }
    .shares {
      display: grid;
      grid-template-columns: 1fr 1fr;
      font: var(--type-label);
    }
    .shares > * + * {
      border-left: 1px solid var(--line);
    }
    b {
      display: block;
      width: fit-content;
      margin-inline: auto;
      border-bottom: 3px solid var(--c);
    }
  `,
})
export class GaugeChartSvgComponent {
  readonly chartType = input.required<ChartType>();
  readonly title = input('');
  readonly result = input<number | string | null>();
  readonly effectScoreDisplayString = input<string | null>();

  protected readonly colors = COLORS;
  protected readonly endurance = ENDURANCE;
  protected readonly hasResult = computed(() => this.result() != null);
  protected readonly power = computed(() => getClosestPercentage(this.result()));

  protected readonly arcs = computed((): Arc[] => {
    const color = COLORS[this.chartType()];
    if (this.chartType() === 'power' && this.hasResult()) {
      return [
        { from: 0, to: this.power(), color },
        { from: this.power(), to: 100, color: ENDURANCE },
      ];
    }
    const level = sanitizeResult(this.result());
    if (!level) return [];
    return LEVELS.map((_, step) => ({
      from: 20 * step + 0.4,
      to: 20 * step + 19.6,
      color: step <= LEVELS.indexOf(level) ? color : 'var(--pressed)',
    }));
  });
}
