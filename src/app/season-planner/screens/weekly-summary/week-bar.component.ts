import { Component, computed, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CustomTooltipDirective } from '#library/tooltip/custom-tooltip.directive';
import type { WeekWorkload } from '#schedule/schedule.records';
import { TimeTransformPipe } from '../../time-transform.pipe';
import { scoreClassOf } from '../../week-rules';

/** The bar below a week, with its execution score and its planned time. */
@Component({
  selector: 'app-week-bar',
  imports: [CustomTooltipDirective, TimeTransformPipe, TranslatePipe],
  template: `
    @let stats = weekStats();
    <div
      #track
      class="progress"
      [class]="scoreClass()"
      (pointermove)="point($event, track)"
      (pointerleave)="pointerX.set(null)"
    >
      @if (stats) {
        <span [style.width.%]="score() ?? 0"></span>
        @if (score(); as percent) {
          <div class="in-bar" [style.left.%]="percent > 50 ? 0 : percent">
            {{ 'weekly.weeklyTavrin' | translate }} <b>{{ percent }}</b>
          </div>
        }
      }
    </div>
    @if (stats) {
      @if (pointerX() !== null) {
        <span class="tooltip" [style.left.px]="pointerX()"
          >{{ 'weekly.tavrinScore' | translate }} <b>{{ score() ?? '–' }}</b></span
        >
      }
      <b class="value"
        ><span class="visually-hidden">{{ 'weekly.tavrinScore' | translate }}</span> {{ score() ?? '–' }}</b
      >
      @let time = stats.totalPlannedTime | timeTransform;
      <button
        type="button"
        placement="bottom"
        [attr.aria-label]="'weekly.plannedTime' | translate: { time }"
        [customTooltip]="breakdown"
      >
        {{ time }}
      </button>
    } @else {
      <b class="value" role="status" [attr.aria-label]="'dialog.pleaseWait' | translate"
        ><span class="spinner"></span
      ></b>
    }
    <ng-template #breakdown>
      @for (line of lines(); track line.discipline) {
        <span class="row" [class]="line.discipline">
          <i class="dot"></i>{{ 'sessionType.' + line.discipline | translate }}
          <b class="push">{{ line.planned | timeTransform }}</b>
        </span>
      }
    </ng-template>
  `,
  styles: `
    /* As high as with its figures, so that nothing moves when they arrive. */
    :host {
      position: relative;
      height: 32px;
    }
    .progress {
      position: relative;
    }
    :host .in-bar {
      position: absolute;
      top: 0;
    }
    :host > .tooltip {
      display: block;
      bottom: 100%;
      pointer-events: none;
    }
    .value {
      min-width: 32px;
      text-align: center;
    }
    button {
      min-width: 56px;
      min-height: var(--control);
      padding: 0;
      border: 0;
      background: none;
      text-align: right;
      white-space: nowrap;
      cursor: default;
    }
    .row {
      min-width: 140px;
    }
  `,
  host: { class: 'week-bar' },
})
export class WeekBarComponent {
  readonly weekStats = input<WeekWorkload>();

  protected readonly pointerX = signal<number | null>(null);
  protected readonly score = computed(() => this.weekStats()?.achievements);
  protected readonly scoreClass = computed(() => scoreClassOf(this.score() ?? 0));
  protected readonly lines = computed(() => {
    const { swim, bike, run, other } = this.weekStats() ?? {};
    const hasStrength = !!other?.planned && other.planned !== '00:00';
    return Object.entries({ swim, bike, run, ...(hasStrength && { strength: other }) }).map(([discipline, time]) => ({
      discipline,
      planned: time?.planned,
    }));
  });

  protected point({ clientX }: PointerEvent, track: HTMLElement): void {
    this.pointerX.set(clientX - track.getBoundingClientRect().left);
  }
}
