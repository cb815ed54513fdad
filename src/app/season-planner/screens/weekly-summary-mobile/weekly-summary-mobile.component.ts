import { Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, type ParamMap, Router, RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { SINGLE_DAY_ROUTE, WEEKLY_SUMMARY_ROUTE, WEEKLY_XP_ROUTE } from '#core/constants/routes';
import { IconComponent } from '#core/icons/icon.component';
import { TranslationService } from '#core/language/translation.service';
import { addDays, type Day, today } from '#core/time/days';
import { injectSlide } from '#daily-workout/widgets/daily-workout/slide';
import { CarouselDayActions, type DayAction } from '#day-view/carousel-day-actions';
import { DaySessionsMobileComponent } from '#day-view/widgets/day-sessions-mobile/day-sessions-mobile.component';
import type { DaySessionAction } from '#day-view/widgets/day-sessions-mobile/slide-menus';
import { XpProgressMobileComponent } from '#gamification/widgets/xp-progress-mobile/xp-progress-mobile.component';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { LoadingMobileComponent } from '#library/loaders/loading-mobile.component';
import { NoCoastingDirective } from '#library/swipe/no-coasting.directive';
import { SwipeDirective } from '#library/swipe/swipe.directive';
import type { TrainingDay, TrainingWeek } from '#schedule/schedule.records';
import { calendarDayOf, isRaceSessionCompleted } from '#schedule/session-rules';
import { WeekCalendarMobileComponent } from '#schedule/widgets/week-calendar-mobile/week-calendar-mobile.component';
import { ShownWeeks } from '../../shown-weeks';
import { TimeTransformPipe } from '../../time-transform.pipe';
import { injectWeekFigures } from '../../week-figures';
import { rangeOf, readWeekQuery, scoreClassOf, weekQuery } from '../../week-rules';
import { DayCardComponent } from './day-card.component';
import { WeekListSessionActions } from './week-list-session-actions';
import { getEndDateString, getStartDateString } from './week-span';

/** The phone's list of one week. */
@Component({
  selector: 'app-weekly-summary-mobile',
  imports: [
    DayCardComponent,
    DaySessionsMobileComponent,
    IconComponent,
    LoadErrorComponent,
    LoadingMobileComponent,
    NoCoastingDirective,
    RouterLink,
    SwipeDirective,
    TimeTransformPipe,
    TranslatePipe,
    WeekCalendarMobileComponent,
    XpProgressMobileComponent,
  ],
  providers: [ShownWeeks],
  templateUrl: './weekly-summary-mobile.component.html',
  styleUrl: './weekly-summary-mobile.component.css',
  host: { '(pointerdown)': 'beginGesture()', '(click)': 'slideMenuHeading.set(undefined)' },
})
export class WeeklySummaryMobileComponent {
  private readonly router = inject(Router);
  private readonly route = inject(ActivatedRoute);
  private readonly dayActions = inject(CarouselDayActions);
  private readonly sessionActions = inject(WeekListSessionActions);
  private readonly language = inject(TranslationService).language;
  protected readonly shown = inject(ShownWeeks);

  private noOfWeeks = 1;
  /** The chosen day of the list, which follows `minDate` once its week is there. */
  protected readonly listDate = signal(today());
  protected readonly minDate = signal(today());
  protected readonly expandAll = signal(false);
  protected readonly expandCalendar = signal(false);
  protected readonly slideMenuHeading = signal<HTMLElement | undefined>(undefined);
  /** A row has answered the swipe that is under way, so it does not turn the week too. */
  private isGestureTaken = false;
  protected readonly animTransition = injectSlide();

  protected readonly week = computed(() => this.shown.weeks()?.[0]);
  protected readonly figures = injectWeekFigures(this.week, () => this.noOfWeeks);
  protected readonly points = computed(() => this.figures.xpScore()?.week?.[0]?.days);
  protected readonly score = computed(() => Number(this.figures.weekStats()?.achievements) || 0);
  protected readonly scoreClass = computed(() => scoreClassOf(this.score()));
  protected readonly startDate = computed(() => getStartDateString(this.listDate(), this.language()));
  protected readonly endDate = computed(() => getEndDateString(this.listDate(), this.language()));

  protected readonly dayRoute = SINGLE_DAY_ROUTE;
  protected readonly xpRoute = WEEKLY_XP_ROUTE;
  protected readonly progressRoute = `${WEEKLY_SUMMARY_ROUTE}/weekly-progress-mobile`;
  protected readonly dayQuery = computed(() => weekQuery(this.listDate()));
  protected readonly calendarDayOf = calendarDayOf;
  protected readonly isRaceSessionCompleted = isRaceSessionCompleted;

  constructor() {
    this.route.queryParamMap.pipe(takeUntilDestroyed()).subscribe((query) => this.onQueryParamsChange(query));
  }

  protected async getWeek(day: Day, slide?: 'next' | 'prev'): Promise<void> {
    this.minDate.set(day);
    this.slideMenuHeading.set(undefined);
    const outcome = await this.shown.show(rangeOf(day, this.noOfWeeks));
    if (outcome === 'failed' && this.week()) this.minDate.set(this.listDate());
    if (outcome !== 'shown') return;
    this.listDate.set(day);
    if (slide) this.animTransition.play(slide);
  }

  protected onCalendarDayChanged(day: Day): void {
    if (day !== this.minDate()) void this.getWeek(day);
  }

  protected previousWeek(): void {
    this.stepWeeks(-this.noOfWeeks);
  }

  protected nextWeek(): void {
    this.stepWeeks(this.noOfWeeks);
  }

  protected beginGesture(): void {
    this.isGestureTaken = false;
  }

  protected slideMenuHeadingChange(heading: HTMLElement | undefined): void {
    this.isGestureTaken = true;
    this.slideMenuHeading.set(heading);
  }

  protected dayAction(action: DayAction, day: TrainingDay, { days: weekData, phaseId }: TrainingWeek): void {
    void this.dayActions.run(action, { day, weekData, phaseId, reload: this.shown.reload }, 'dialog');
  }

  protected sessionAction(action: DaySessionAction): void {
    void this.sessionActions.run(action, { reload: this.shown.reload });
  }

  private stepWeeks(weeks: number): void {
    if (this.isGestureTaken || this.slideMenuHeading()) return;
    void this.getWeek(addDays(this.minDate(), 7 * weeks), weeks > 0 ? 'next' : 'prev');
  }

  private onQueryParamsChange(query: ParamMap): void {
    const { day, count } = readWeekQuery(query);
    if (day && count) {
      this.noOfWeeks = count;
      return void this.getWeek(day);
    }
    if (!day && query.get('minDate')) this.shown.reportFailure();
    const queryParams = weekQuery(today(), this.noOfWeeks);
    void this.router.navigate([], { relativeTo: this.route, queryParams, replaceUrl: true });
  }
}
