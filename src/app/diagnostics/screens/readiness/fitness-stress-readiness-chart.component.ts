import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { answerOf } from '#core/http/answer-of';
import { Freshness } from '#core/http/freshness';
import { retriedResource } from '#core/http/retried-resource';
import { IconComponent } from '#core/icons/icon.component';
import { TranslationService } from '#core/language/translation.service';
import { addMonths, type Day, daysBetween } from '#core/time/days';
import { formatDate } from '#core/time/format-date';
import { ChartLegendComponent } from '#library/chart/chart-legend.component';
import type { LegendEntry } from '#library/chart/chart-types';
import { ChartComponent, preloadCharts } from '#library/chart/chart.component';
import { LabelCheckboxComponent } from '#library/choice/label-checkbox.component';
import { DropdownMenuComponent } from '#library/dropdown/dropdown-menu.component';
import { OverlayComponent } from '#library/overlay/overlay.component';
import { SPORTS } from '../../stress/amounts';
import { DailyLoads, LOAD_MEASURES, MEASURE_TEXTS } from '../../stress/daily-loads';
import { type DayWindow, daysWithin, movedBy, scrolled, windowAround, zoomed } from '../../stress/day-window';
import { MetricsService } from '../../stress/metrics.service';
import { type DailySeries, dailySeriesOf, type ViewChoice, weeklyMeansOf } from '../../stress/readiness-series';
import type { LoadMeasure, Sport, SportOrComposite } from '../../stress/stress.records';
import { TrainingStressMetricsService } from '../../stress/training-stress-metrics.service';
import { ChartPagerComponent } from '../chart-page/chart-pager.component';
import { DISCIPLINE_ICONS, logFailure, weekLabelOf } from '../chart-page/chart-parts';
import { injectItems } from '../inject-items';
import { axisOf, readinessOption, valueText } from './readiness-option';
import { ReadinessSummaryComponent } from './readiness-summary.component';

const WEEKS_LOADED = 104;
/** The zoom level from which the `RESTLESS` series are hidden at first. They vary too much to be legible there. */
const HALF_YEAR = 2;
const RESTLESS = ['Rts', 'readiness'];
const LEGEND_SHAPES: Partial<Record<DailySeries['shape'], LegendEntry['shape']>> = {
  line: 'line',
  mean: 'strong-line',
  readiness: 'point',
  score: 'point',
};

/** A chart of the daily stress, load and readiness: the actual values, and those that result from the plan. */
@Component({
  selector: 'lib-fitness-stress-readiness-chart',
  imports: [
    ChartComponent,
    ChartLegendComponent,
    ChartPagerComponent,
    DropdownMenuComponent,
    IconComponent,
    LabelCheckboxComponent,
    OverlayComponent,
    ReadinessSummaryComponent,
    TranslatePipe,
  ],
  templateUrl: './fitness-stress-readiness-chart.component.html',
  styleUrl: '../chart-page/chart-card.css',
  styles: '.controls > lib-label-checkbox ::ng-deep .btn { padding-inline: 0 var(--s1); background: none; }',
  host: { class: 'card' },
})
export class FitnessStressReadinessChartComponent {
  private readonly metricsService = inject(TrainingStressMetricsService);
  private readonly tavrinService = inject(MetricsService);
  private readonly freshness = inject(Freshness);
  private readonly translation = inject(TranslationService);

  protected readonly allDisciplines = SPORTS;
  protected readonly icons = DISCIPLINE_ICONS;
  protected readonly measureTypeDropdown = injectItems<ViewChoice['measureType']>([
    ['actual', 'sessionZones.actual'],
    ['planned', 'sessionZones.planned'],
    [null, 'sessionZones.plannedAndActual'],
  ]);
  protected readonly measureDropdown = injectItems(LOAD_MEASURES.map((value) => [value, MEASURE_TEXTS[value]]));
  protected readonly detailsDropdown = injectItems<ViewChoice['details']>([
    ['aggregated', 'lib.myMetrics.aggregated'],
    ['discipline', 'lib.myMetrics.byDiscipline'],
  ]);

  protected readonly choice = signal<ViewChoice>({
    sports: ['swim'],
    measureType: 'actual',
    measure: 'Rts',
    details: 'aggregated',
  });
  protected readonly disciplineIcon = signal<SportOrComposite>('composite');
  /** The visible days. After midnight, they move on by a day, wherever the member has scrolled. */
  private readonly window = linkedSignal<Day, DayWindow>({
    source: this.freshness.today,
    computation: (today, former) =>
      former ? movedBy(former.value, daysBetween(former.source, today)) : windowAround(today),
  });
  /** The keys of the hidden series. */
  private readonly hiddenStatus = signal<string[]>([]);

  protected readonly offers = computed(() => {
    const { sports, details, measureType } = this.choice();
    const isStacked = sports.length > 1 && details === 'discipline';
    return {
      details: sports.length > 1,
      measureType: sports.length > 0 && !isStacked,
      measure: isStacked || (sports.length > 0 && !measureType),
    };
  });

  private readonly rows = retriedResource({
    stream: () => this.freshness.follow(() => this.metricsService.getTrainingStressMetricsData().pipe(logFailure())),
  });
  private readonly scores = retriedResource({
    stream: () =>
      this.freshness.follow(() => {
        const start = addMonths(this.freshness.today(), -12);
        return this.tavrinService.getTavrinData(start, WEEKS_LOADED).pipe(logFailure());
      }),
  });
  private readonly loadedRows = answerOf(this.rows);
  private readonly tavrinData = answerOf(this.scores);

  protected readonly data = computed(() => new DailyLoads(this.loadedRows() ?? []));
  /** Whether data are loading. This excludes the automatic retries of a failed request, which run in the background. */
  protected readonly isLoading = computed(() => [this.rows, this.scores].some(({ status }) => status() === 'loading'));
  protected readonly isDataAvailable = computed(() => this.data().days.length > 0);

  private readonly days = computed(() => daysWithin(this.data().days, this.window()));
  private readonly chartData = computed(() =>
    dailySeriesOf(
      { ...this.choice(), loads: this.data(), days: this.days(), today: this.freshness.today() },
      this.tavrinData() ?? [],
    ),
  );
  private readonly shown = computed(() => this.chartData().filter(({ key }) => !this.hiddenStatus().includes(key)));

  protected readonly axes = computed(() => new Set(this.shown().map(axisOf)));
  protected readonly option = computed(() =>
    readinessOption(this.days(), this.shown(), (series) => this.labelOf(series), this.translation.language()),
  );
  protected readonly legend = computed((): LegendEntry[] =>
    this.chartData()
      .filter(({ isContinuation }) => !isContinuation && this.days().length)
      .map((series) => ({
        key: series.key,
        label: this.labelOf(series),
        color: series.color,
        shape: LEGEND_SHAPES[series.shape],
        isHidden: !this.shown().includes(series),
      })),
  );
  protected readonly summary = computed(() => {
    const text = (key: string) => this.translation.instant(key);
    const language = this.translation.language();
    const weeks = weeklyMeansOf(this.days(), this.shown()).map(({ monday, means }) => {
      const values = means.map(({ series, mean }) => `${this.labelOf(series)} ${valueText(mean, series, language)}`);
      return `${weekLabelOf(monday, language)}: ${values.join(', ')}`;
    });
    if (!weeks.length) return text('lib.myMetrics.dataIsNotAvailable');
    const names = this.legend().flatMap(({ isHidden, label }) => (isHidden ? [] : label));
    const ends = [0, -1].map((end) => formatDate(this.days().at(end), 'll', language));
    const isPlan = this.offers().measureType && this.choice().measureType === 'planned';
    return [
      `${names.join(', ')}: ${ends.join(' - ')}`,
      ...(isPlan ? [text('sessionZones.planned')] : []),
      text('lib.myMetrics.weeklyAverages'),
      ...weeks,
    ].join('. ');
  });

  constructor() {
    preloadCharts();
  }

  protected toggleDiscipline(name: Sport, isTicked: boolean): void {
    const sports = SPORTS.filter((sport) => (sport === name ? isTicked : this.choice().sports.includes(sport)));
    this.disciplineIcon.set(sports.length === 1 ? sports[0]! : 'composite');
    this.choose('sports', sports, false);
  }

  protected toggleMeasureType(value: ViewChoice['measureType']): void {
    this.choose('measureType', value, !this.choice().measureType);
  }

  protected toggleMeasure(value: LoadMeasure): void {
    this.choose('measure', value, true);
  }

  protected toggleDetails(value: ViewChoice['details']): void {
    this.choose('details', value, true);
  }

  protected toggleSeries(key: string): void {
    this.setHidden([key], !this.hiddenStatus().includes(key));
  }

  protected scroll(steps: number): void {
    this.forgetHiddenOfOtherViews();
    this.window.update((window) => scrolled(window, steps));
  }

  protected zoom(step: 1 | -1): void {
    const [from, to] = [this.window(), zoomed(this.window(), step)];
    if (from === to) return;
    const crossesHalfYear = Math.max(from.zoomLevel, to.zoomLevel) === HALF_YEAR;
    if (crossesHalfYear && this.choice().measureType) this.setHidden(RESTLESS, step > 0);
    else this.forgetHiddenOfOtherViews();
    this.window.set(to);
  }

  private choose<Name extends keyof ViewChoice>(name: Name, value: ViewChoice[Name], showsAll: boolean): void {
    if (value === this.choice()[name]) return;
    if (showsAll) this.hiddenStatus.set([]);
    this.choice.update((choice) => ({ ...choice, [name]: value }));
  }

  private setHidden(keys: string[], isHidden: boolean): void {
    this.hiddenStatus.update((hidden) => [...hidden.filter((key) => !keys.includes(key)), ...(isHidden ? keys : [])]);
  }

  private forgetHiddenOfOtherViews(): void {
    this.hiddenStatus.update((hidden) => hidden.filter((key) => this.chartData().some((series) => series.key === key)));
  }

  private labelOf({ isContinuation, words }: DailySeries): string {
    const keys = isContinuation ? ['sessionZones.planned', ...words] : words;
    return keys.map((key) => this.translation.instant(key)).join(' ');
  }
}
