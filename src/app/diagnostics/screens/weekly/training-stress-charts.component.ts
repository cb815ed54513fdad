import { Component, computed, inject, input, linkedSignal, signal, untracked } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { map } from 'rxjs';
import { answerOf, latestOf } from '#core/http/answer-of';
import { Freshness } from '#core/http/freshness';
import { retriedResource } from '#core/http/retried-resource';
import { IconComponent } from '#core/icons/icon.component';
import { TranslationService } from '#core/language/translation.service';
import { ViewportService } from '#core/platform/viewport.service';
import { addDays, mondayOf, today } from '#core/time/days';
import { ChartLegendComponent } from '#library/chart/chart-legend.component';
import type { LegendEntry } from '#library/chart/chart-types';
import { ChartComponent, preloadCharts } from '#library/chart/chart.component';
import { DropdownMenuComponent } from '#library/dropdown/dropdown-menu.component';
import { OverlayComponent } from '#library/overlay/overlay.component';
import { scoresOn, sumOf } from '../../stress/amounts';
import { MetricsService } from '../../stress/metrics.service';
import type { Side, SportOrComposite, StressMeasure, TrainingStressSeries } from '../../stress/stress.records';
import { barSeriesOf, type Details, mondaysOf } from '../../stress/weekly-series';
import { ChartPagerComponent } from '../chart-page/chart-pager.component';
import { injectItems } from '../inject-items';
import { DISCIPLINE_ICONS, logFailure, weekLabelOf } from '../chart-page/chart-parts';
import { amountText, type WeeklyChart, weeklyOption } from './weekly-option';

interface Answer {
  measure: StressMeasure;
  series: TrainingStressSeries[];
}

/** Planned and actual stress or hours, week by week. */
@Component({
  selector: 'lib-training-stress-charts',
  imports: [
    ChartComponent,
    ChartLegendComponent,
    ChartPagerComponent,
    DropdownMenuComponent,
    IconComponent,
    OverlayComponent,
    TranslatePipe,
  ],
  templateUrl: './training-stress-charts.component.html',
  styleUrl: '../chart-page/chart-card.css',
  styles: '.weeks { text-align: center; }',
  host: { class: 'card' },
})
export class TrainingStressChartsComponent {
  private readonly metrics = inject(MetricsService);
  private readonly freshness = inject(Freshness);
  private readonly translation = inject(TranslationService);
  private readonly viewport = inject(ViewportService);

  /** Whether to show only running. Changes after the start have no effect. */
  readonly isRunOnly = input(false);

  protected readonly offersDisciplines = computed(() => !untracked(this.isRunOnly));
  protected readonly discipline = linkedSignal<SportOrComposite>(() => (this.offersDisciplines() ? 'bike' : 'run'));
  protected readonly measure = signal<StressMeasure>('stress');
  protected readonly details = signal<Details>(null);
  private readonly startDate = signal(addDays(mondayOf(today()), -28));

  protected readonly icon = computed(() => DISCIPLINE_ICONS[this.discipline()]);
  protected readonly disciplines = injectItems<SportOrComposite>(
    (['bike', 'run', 'swim', 'composite'] as const).map((value) => [value, `sessionType.${value}`]),
  );
  protected readonly measures = injectItems<StressMeasure>([
    ['stress', 'lib.myMetrics.stress'],
    ['volume', 'lib.myMetrics.volume'],
  ]);
  protected readonly detailChoices = injectItems<Details>([
    [null, 'lib.myMetrics.noDetails'],
    ['length', 'lib.myMetrics.longSessions'],
    ['zones', 'lib.myMetrics.zones'],
  ]);

  private readonly stress = retriedResource({
    params: () => ({ measure: this.measure(), startDate: this.startDate() }),
    stream: ({ params: { measure, startDate } }) =>
      this.freshness.follow(() =>
        this.metrics.getTrainingStressData(measure, startDate).pipe(
          map((series): Answer => ({ measure, series })),
          logFailure(),
        ),
      ),
  });
  private readonly scores = retriedResource({
    params: this.startDate,
    stream: ({ params }) => this.freshness.follow(() => this.metrics.getTavrinData(params).pipe(logFailure())),
  });
  /** The last answer and its measure. The chart keeps showing it after a failure. */
  private readonly held = linkedSignal<Answer | undefined, Answer>({
    source: answerOf(this.stress),
    computation: (answer, before) => answer ?? before?.value ?? { measure: 'stress', series: [] },
  });
  private readonly tavrinData = latestOf(this.scores);

  /** Whether data are loading. This excludes the automatic retries of a failed request, which run in the background. */
  protected readonly isLoading = computed(() =>
    [this.stress, this.scores].some(({ status }) => status() === 'loading'),
  );

  protected readonly chart = computed((): WeeklyChart => {
    const { measure, series } = this.held();
    const mondays = mondaysOf(series, this.discipline());
    const bars = barSeriesOf(series, this.discipline(), this.details());
    return {
      mondays,
      measure,
      bars: bars.map((bar) => ({ ...bar, label: `${this.nameOf(bar.side)} ${this.text(bar.part)}`.trim() })),
      score: {
        label: this.text('weekly.tavrinScore'),
        color: 'var(--chart-score)',
        values: scoresOn(mondays, this.tavrinData() ?? [], this.discipline()),
      },
    };
  });

  protected readonly isDataAvailable = computed(() => this.chart().mondays.length > 0);
  protected readonly option = computed(() =>
    weeklyOption(this.chart(), this.translation.language(), this.viewport.isTablet()),
  );

  /** The legend. Planned and actual bars have the same parts. Each part is listed once, in the actual bar's colour. */
  protected readonly legend = computed((): LegendEntry[] => {
    const { bars, score } = this.chart();
    if (!this.isDataAvailable()) return [];
    const named = bars.filter(({ side, part }) => !part || side === 'Actual');
    return [
      ...named.map(({ side, part, label, color }) => ({ key: part ?? side, label: this.text(part) || label, color })),
      { ...score, key: 'tavrin', shape: 'point' },
    ];
  });

  protected readonly summary = computed(() => {
    const { mondays, measure, bars, score } = this.chart();
    const language = this.translation.language();
    const totalOf = (side: Side, week: number) => {
      const total = sumOf(bars.filter((bar) => bar.side === side).map(({ values }) => values[week] ?? null));
      return `${this.nameOf(side)} ${amountText(total ?? 0, measure, language)}`;
    };
    const scoreOf = (week: number) => {
      const value = score.values[week];
      return value == null ? [] : [`${score.label} ${amountText(value, 'stress', language)}`];
    };
    const weeks = mondays.map((monday, week) => {
      const values = [totalOf('Planned', week), totalOf('Actual', week), ...scoreOf(week)];
      return `${weekLabelOf(monday, language)}: ${values.join(', ')}`;
    });
    return [this.text('lib.myMetrics.trainingStress'), ...weeks].join('. ');
  });

  constructor() {
    preloadCharts();
  }

  protected moveDate(weeks: number): void {
    this.startDate.update((day) => addDays(day, 7 * weeks));
  }

  private text(key = ''): string {
    return this.translation.instant(key);
  }

  private nameOf(side: Side): string {
    return this.text(`sessionZones.${side.toLowerCase()}`);
  }
}
