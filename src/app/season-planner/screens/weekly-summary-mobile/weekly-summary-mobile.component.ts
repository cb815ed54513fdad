import { afterNextRender, Component, computed, inject, Injector, linkedSignal, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { ActivatedRoute, type ParamMap, Router, RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { SINGLE_DAY_ROUTE, WEEKLY_SUMMARY_ROUTE, WEEKLY_XP_ROUTE } from '#core/constants/routes';
import { IconComponent } from '#core/icons/icon.component';
import { Freshness } from '#core/http/freshness';
import { TranslationService } from '#core/language/translation.service';
import { entryNotes, isPresentDayOver, noteInEntry, presentDayNote } from '#core/platform/history-entry';
import { keepPlace } from '#core/platform/keep-place';
import { NavigationStateService } from '#core/platform/navigation-state.service';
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

/** The list of a week's days, for phones. */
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

  private readonly injector = inject(Injector);

  private readonly isLoadedAnew = inject(NavigationStateService).isLoadedAnew;
  private noOfWeeks = 1;
  /**
   * The current day, if the page was opened for "today" instead of a certain date. If this day is still selected at
   * midnight, the page selects the new day.
   */
  private presentDay?: Day;
  /**
   * The selected day of the visible week. `minDate` is the day that was requested last: `listDate` takes its value once
   * the week of that day has loaded. If that fails, `minDate` is set back to `listDate`.
   */
  protected readonly listDate = signal(today());
  protected readonly minDate = signal(today());
  protected readonly expandAll = signal(false);
  /** The days whose state differs from `expandAll`, since the member has expanded or collapsed them individually. */
  protected readonly toggledDays = linkedSignal<boolean, string[]>({ source: this.expandAll, computation: () => [] });
  private readonly place = computed(() => ({
    day: this.minDate(),
    isExpanded: this.expandAll(),
    toggledDays: this.toggledDays(),
  }));
  protected readonly expandCalendar = signal(false);
  protected readonly slideMenuHeading = signal<HTMLElement | undefined>(undefined);
  /** Whether a row has already reacted to the current swipe, which then doesn't change the week. */
  private isGestureTaken = false;
  protected readonly animTransition = injectSlide();

  protected readonly week = computed(() => this.shown.weeks()?.[0]);
  protected readonly figures = injectWeekFigures(this.week, () => this.noOfWeeks);
  protected readonly points = computed(() => this.figures.xpScore()?.week?.[0]?.days);
  protected readonly score = computed(() => this.figures.weekStats()?.achievements);
  protected readonly scoreClass = computed(() => scoreClassOf(this.score() ?? 0));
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
    inject(Freshness)
      .mayBeOld.pipe(takeUntilDestroyed())
      .subscribe((reason) => reason === 'seen again' && !this.shown.pending() && void this.followToday());
    keepPlace(toObservable(this.place), (scrollY) => this.notePlace(scrollY));
  }

  protected async getWeek(day: Day, slide?: 'next' | 'prev', isQuiet = false): Promise<boolean> {
    this.minDate.set(day);
    // If the first week fails to load, it appears later by itself.
    if (!this.week()) this.listDate.set(day);
    this.slideMenuHeading.set(undefined);
    const outcome = await this.shown.show(rangeOf(day, this.noOfWeeks), isQuiet);
    if (outcome === 'failed' && this.week()) this.minDate.set(this.listDate());
    if (outcome !== 'shown') return false;
    this.listDate.set(day);
    if (slide) this.animTransition.play(slide);
    return true;
  }

  protected toggleDay(date: string): void {
    this.toggledDays.update((days) => (days.includes(date) ? days.filter((day) => day !== date) : [...days, date]));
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

  /** Called when a row has reacted to the current swipe, which must then not change the week as well. */
  protected takeGesture(): void {
    this.isGestureTaken = true;
  }

  protected slideMenuHeadingChange(heading: HTMLElement | undefined): void {
    this.takeGesture();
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
      return void this.comeBack(day);
    }
    if (!day && query.get('minDate')) this.shown.reportFailure();
    const queryParams = weekQuery(today(), this.noOfWeeks);
    const state = presentDayNote(today());
    void this.router.navigate([], { relativeTo: this.route, queryParams, replaceUrl: true, state });
  }

  /**
   * Stores the selected day, the expanded days and the scroll position in the history entry, from which a reload or a
   * step back restores them. They aren't in the address.
   */
  private notePlace(scrollY: number): void {
    if (this.week()) noteInEntry({ presentDay: this.presentDay, weekList: { ...this.place(), scrollY } });
  }

  private async comeBack(askedFor: Day): Promise<void> {
    const { presentDay, weekList: left } = entryNotes();
    const day = left?.day ?? askedFor;
    const isOver = this.isLoadedAnew() && isPresentDayOver(day);
    this.presentDay = isOver ? today() : presentDay;
    if (isOver || !left) return void this.getWeek(isOver ? today() : day);

    this.expandAll.set(left.isExpanded);
    this.toggledDays.set(left.toggledDays);
    await this.getWeek(day);
    afterNextRender(() => window.scrollTo({ top: left.scrollY, behavior: 'instant' }), { injector: this.injector });
  }

  /**
   * Selects the new day if midnight has passed and the day that was today is still selected. If the new day's week can't
   * be read, as before the network is up in the morning, tries again next time.
   */
  private async followToday(): Promise<void> {
    const former = this.presentDay;
    if (!former || former === today()) return;
    this.presentDay = today();
    if (this.minDate() === former && !(await this.getWeek(this.presentDay, undefined, true))) this.presentDay = former;
  }
}
