import { booleanAttribute, Component, computed, inject, input, model, signal, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';
import { TranslationService } from '#core/language/translation.service';
import type { ChartRange } from '#library/chart/chart-types';
import type { Units } from '../../../measures';
import type { ActivityStats, LinkedSessionData } from '../../../session-data.records';
import { channelsOn, type ChartPreferencesValue } from './chart-preferences';
import { ChartStatsComponent } from './chart-stats.component';
import { ChartsStackedViewComponent } from './charts-stacked-view.component';
import { Curves } from './curves';
import { SessionCurvesComponent } from './session-curves.component';
import type { ChartView } from './session-plot';

/** The curves of one data file: all in one chart, or each in its own. */
@Component({
  selector: 'app-activity-chart-wrapper',
  imports: [ChartsStackedViewComponent, ChartStatsComponent, IconComponent, SessionCurvesComponent, TranslatePipe],
  template: `
    @if (!view().channels.length || !view().curves.extentOf(view().mode)) {
      <p class="empty">{{ 'sessionStats.noData' | translate }}</p>
    } @else if (preferences().isStacked) {
      <app-charts-stacked-view
        [view]="view()"
        [activityStats]="activityStats()"
        [dragMoves]="dragMoves()"
        [range]="preferences().range"
        (rangeChange)="setRange($event)"
      />
    } @else {
      <div class="single">
        <app-session-curves
          id="chart"
          [view]="view()"
          [dragMoves]="dragMoves()"
          [range]="preferences().range"
          (rangeChange)="setRange($event)"
        />
        <button
          type="button"
          class="btn btn-block"
          [attr.aria-label]="'sessionData.statistics' | translate"
          [attr.aria-expanded]="expandStats()"
          (click)="expandStats.set(!expandStats())"
        >
          <svg [appIcon]="expandStats() ? 'chevron-up' : 'chevron-down'" />
        </button>
        @if (expandStats()) {
          <app-chart-stats
            [selMetric]="preferences().selectedMetrics"
            [activityStats]="activityStats()"
            [units]="units()"
          />
        }
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
      margin-top: var(--s2);
    }
    .empty {
      height: 256px;
      align-content: center;
    }
    .single,
    app-charts-stacked-view {
      animation: appear 0.5s ease-in;
    }
    @keyframes appear {
      from {
        opacity: 0;
      }
    }
  `,
})
export class ActivityChartWrapperComponent {
  private readonly language = inject(TranslationService).language;

  readonly data = input.required<LinkedSessionData>();
  readonly sessionType = input.required<string>();
  readonly units = input.required<Units>();
  readonly activityStats = input<ActivityStats>();
  /** Whether dragging with the mouse moves the chart instead of selecting a range. */
  readonly dragMoves = input(false, { transform: booleanAttribute });
  readonly preferences = model.required<ChartPreferencesValue>();

  private readonly single = viewChild(SessionCurvesComponent);
  private readonly stacked = viewChild(ChartsStackedViewComponent);

  private readonly curves = computed(() => new Curves(this.data(), this.sessionType(), this.units()));
  private readonly channels = computed(() => {
    const { flags, selectedMetrics, isStacked } = this.preferences();
    return isStacked ? selectedMetrics : channelsOn(flags);
  });
  private readonly mode = computed(() => this.preferences().metric);

  protected readonly expandStats = signal(false);
  protected readonly view = computed((): ChartView => ({
    curves: this.curves(),
    channels: this.channels(),
    mode: this.mode(),
    language: this.language(),
  }));

  zoomBy(factor: number): void {
    (this.single() ?? this.stacked()?.first())?.chart().zoomBy(factor);
  }

  setRange(range: ChartRange | null): void {
    this.preferences.update((preferences) => ({ ...preferences, range }));
  }
}
