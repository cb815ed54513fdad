import { Component, computed, inject, input, model, signal, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';
import { TranslationService } from '#core/language/translation.service';
import { ViewportService } from '#core/platform/viewport.service';
import { ChartLegendComponent } from '#library/chart/chart-legend.component';
import type { ChartRange } from '#library/chart/chart-types';
import { ChartComponent } from '#library/chart/chart.component';
import type { Units } from '../../../measures';
import type { ActivityStats, LinkedSessionData } from '../../../session-data.records';
import { ActivityChartUtils } from './channels';
import {
  averageLabelOf,
  AXIS_HEIGHT,
  type ChartView,
  legendEntryOf,
  PLOT_HEIGHT,
  singleChartOption,
} from './chart-options';
import { channelsOn, type ChartPreferencesValue } from './chart-preferences';
import { ChartStatsComponent } from './chart-stats.component';
import { ChartsStackedViewComponent } from './charts-stacked-view.component';
import { Curves } from './curves';

/** The curves of one data file: in one chart, or stacked. */
@Component({
  selector: 'app-activity-chart-wrapper',
  imports: [
    ChartComponent,
    ChartLegendComponent,
    ChartsStackedViewComponent,
    ChartStatsComponent,
    IconComponent,
    TranslatePipe,
  ],
  template: `
    @let stretch = view().channels.length ? extent() : undefined;
    @if (!stretch) {
      <p class="empty" [style.height.px]="height">{{ 'sessionStats.noData' | translate }}</p>
    } @else if (preferences().isStacked) {
      <app-charts-stacked-view
        [view]="view()"
        [extent]="stretch"
        [summary]="summary()"
        [activityStats]="activityStats()"
        [range]="preferences().range"
        (rangeChange)="setRange($event)"
      />
    } @else {
      <div class="single">
        <lib-chart
          id="chart"
          [style.--height.px]="height"
          [summary]="summary()"
          [option]="option()"
          [extent]="stretch"
          [range]="preferences().range"
          (rangeChange)="setRange($event)"
        />
        <lib-chart-legend [entries]="legend()" />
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
  private readonly translation = inject(TranslationService);
  private readonly viewport = inject(ViewportService);

  readonly data = input.required<LinkedSessionData>();
  readonly sessionType = input.required<string>();
  readonly units = input.required<Units>();
  readonly activityStats = input<ActivityStats>();
  readonly preferences = model.required<ChartPreferencesValue>();

  private readonly single = viewChild(ChartComponent);
  private readonly stacked = viewChild(ChartsStackedViewComponent);

  private readonly curves = computed(() => new Curves(this.data(), this.sessionType(), this.units()));
  private readonly mode = computed(() => this.preferences().metric);

  protected readonly height = PLOT_HEIGHT + AXIS_HEIGHT;
  protected readonly expandStats = signal(false);
  protected readonly extent = computed(() => this.curves().extentOf(this.mode()));
  protected readonly view = computed((): ChartView => {
    const { flags, selectedMetrics, isStacked, range } = this.preferences();
    const channels = isStacked ? selectedMetrics : channelsOn(flags);
    return { curves: this.curves(), channels, mode: this.mode(), range, language: this.translation.language() };
  });
  protected readonly option = computed(() => singleChartOption(this.view(), this.viewport.isMobile() ? 310 : 630));
  protected readonly legend = computed(() => this.view().channels.map(legendEntryOf));

  /** Names the curves and the stretch on show, and their averages once zoomed in. */
  protected readonly summary = computed(() => {
    const { curves, channels, mode, range } = this.view();
    const { min = 0, max = 0 } = range ?? this.extent() ?? {};
    const [from, to] = [min, max].map((end) => ActivityChartUtils.formatTooltipLabel(end, mode, curves.units));
    const names = channels.map((channel) => {
      const average = range ? curves.calculateAverage(channel, mode, range) : NaN;
      return Number.isNaN(average) ? legendEntryOf(channel).label : averageLabelOf(channel, average, curves);
    });
    return this.translation.instant('sessionData.chartSummary', { curves: names.join(', '), from, to });
  });

  zoomBy(factor: number): void {
    (this.single() ?? this.stacked()?.chart())?.zoomBy(factor);
  }

  setRange(range: ChartRange | null): void {
    this.preferences.update((preferences) => ({ ...preferences, range }));
  }
}
