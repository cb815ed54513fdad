import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { map } from 'rxjs';
import { answerOf, latestOf, readAgain } from '#core/http/answer-of';
import { Freshness } from '#core/http/freshness';
import { retriedResource } from '#core/http/retried-resource';
import { IconComponent } from '#core/icons/icon.component';
import { TranslationService } from '#core/language/translation.service';
import { afterPaint } from '#core/platform/after-paint';
import { addDays, type Day, mondayOf, sundayOf, writeDay } from '#core/time/days';
import { injectMemberDate } from '#core/time/member-date';
import { SegmentedControlToggleComponent } from '#library/choice/segmented-control-toggle.component';
import { MonthCalendarComponent } from '#library/month-calendar/month-calendar.component';
import { PopupDirective } from '#library/popup/popup.directive';
import { WeeklyService } from '#schedule/weekly.service';
import { DayStore } from '../day-store';
import { averageOf, getType, type WeekScore, weekScoresOf } from './score-rules';
import { ScoreSparklineComponent } from './score-sparkline.component';

const WINDOWS = [
  { value: 1, label: 'Weekly' },
  { value: 4, label: '4 Week' },
  { value: 8, label: '8 Week' },
];

/** The athlete's Tavrin score, for the week of the shown day, or on average over four or eight weeks. */
@Component({
  selector: 'app-tavrin-score',
  imports: [
    IconComponent,
    MonthCalendarComponent,
    PopupDirective,
    ScoreSparklineComponent,
    SegmentedControlToggleComponent,
    TranslatePipe,
  ],
  templateUrl: './tavrin-score.component.html',
  styles: `
    .progress > span {
      max-width: 100%;
      transition: width var(--slow) var(--ease);
    }
    .figure {
      min-width: 2ch;
      text-align: right;
    }
    .picker {
      gap: 0;
      margin: calc(-1 * var(--s2)) calc(-1 * var(--s4));
    }
    .picker > .range {
      flex: 1;
      min-width: 0;
      padding: 0;
      font-weight: 500;
    }
    .picker > :disabled {
      background: none;
      opacity: 0.5;
    }
    .menu {
      width: 344px;
      min-width: 0;
      min-height: calc(var(--control) + 320px);
      padding: var(--s3);
      outline: 0;
    }
  `,
  host: { class: 'card stack' },
})
export class TavrinScoreComponent {
  private readonly weekly = inject(WeeklyService);
  private readonly freshness = inject(Freshness);
  private readonly translate = inject(TranslationService);
  private readonly memberDate = injectMemberDate();

  readonly sessionDate = input.required<Day>();
  /** The shown session's own score. It isn't displayed, but when it changes, the week's score is read again. */
  readonly score = input<number | string>();

  protected readonly weekOptions = computed(() =>
    WINDOWS.map(({ value, label }) => ({ value, displayValue: this.translate.instant(label) })),
  );
  protected readonly weekCount = signal(1);
  /** A day in the newest week of the chosen period. Initially, this is in the last complete week. */
  protected readonly minDate = linkedSignal({
    source: () => mondayOf(this.freshness.today()),
    computation: () => addDays(this.freshness.today(), -7),
  });
  protected readonly isPickerOpen = signal(false);

  private readonly monday = computed(() => mondayOf(this.sessionDate()));
  private readonly weekRead = retriedResource({
    params: () => (this.weekCount() === 1 ? { monday: this.monday(), score: this.score() } : undefined),
    // `follow` reloads the score when other sessions change, and at midnight, when missed sessions begin to count.
    stream: ({ params }) =>
      this.freshness.follow(() => afterPaint(this.weekly.weekWorkload(writeDay(params.monday, 'MM/DD/YYYY')))),
  });
  private readonly windowRead = retriedResource({
    params: () => (this.weekCount() > 1 ? { monday: mondayOf(this.minDate()), count: this.weekCount() } : undefined),
    stream: ({ params }) =>
      this.freshness.follow(() => this.weekly.multiWeekScores(params.monday, params.count).pipe(map(weekScoresOf))),
  });
  private readonly week = latestOf(this.weekRead);

  /** The weeks to show. While another period loads, the former weeks stay visible with their own dates. */
  protected readonly weeks = linkedSignal<WeekScore[] | undefined, WeekScore[]>({
    source: answerOf(this.windowRead),
    computation: (weeks, previous) => weeks ?? previous?.value ?? [],
  });
  protected readonly value = computed(() => {
    const week = this.week();
    const weeks = this.weeks();
    return this.weekCount() === 1 ? week?.achievements : averageOf(weeks.map(({ score }) => score));
  });
  protected readonly type = computed(() => getType(this.value()));
  protected readonly dateRange = computed(() => {
    const days = [this.weeks()[0]?.start, this.weeks().at(-1)?.end];
    return days[0] ? days.map((day) => this.memberDate(day)).join('~') : '';
  });
  protected readonly isNextWeekDisabled = computed(() => sundayOf(this.minDate()) > this.freshness.today());

  constructor() {
    // The input `score` doesn't show every change: it is "n/a" both for a score of 0 and for a missing one.
    inject(DayStore)
      .changes.pipe(takeUntilDestroyed())
      .subscribe(() => {
        readAgain(this.weekRead);
        readAgain(this.windowRead);
      });
  }

  protected moveBy(weeks: number): void {
    this.minDate.update((day) => addDays(day, 7 * weeks));
  }

  protected dayChange(day: Day): void {
    this.isPickerOpen.set(false);
    this.minDate.set(day);
  }
}
