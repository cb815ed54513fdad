import { Component, computed, inject, Injector, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router, RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { WEEKLY_SUMMARY_ROUTE, WEEKLY_XP_ROUTE } from '#core/constants/routes';
import { DialogLoader } from '#core/dialogs/dialog-loader';
import { answerOf } from '#core/http/answer-of';
import { Freshness } from '#core/http/freshness';
import { retriedResource } from '#core/http/retried-resource';
import { IconComponent } from '#core/icons/icon.component';
import { LocalizedDatePipe } from '#core/language/localized-date.pipe';
import { MemberPreferencesService } from '#core/profile/member-preferences.service';
import { isPresentDayOver, presentDayNote } from '#core/platform/history-entry';
import { LocalstorageService } from '#core/session/localstorage.service';
import { addDays, dayInQuery, type Day, mondayOf, today, weekOf, writeDay } from '#core/time/days';
import { NotificationsService } from '#gamification/notifications.service';
import { XpProgressMobileComponent } from '#gamification/widgets/xp-progress-mobile/xp-progress-mobile.component';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { SwipeDirective } from '#library/swipe/swipe.directive';
import { WeeklyPreferencesDialogs } from '#preferences/widgets/weekly-preferences/weekly-preferences-dialogs';
import { isRaceSessionCompleted } from '#schedule/session-rules';
import { WeekCalendarMobileComponent } from '#schedule/widgets/week-calendar-mobile/week-calendar-mobile.component';
import { DaySessionsMobileComponent } from '../../widgets/day-sessions-mobile/day-sessions-mobile.component';
import type { DayOnShow } from '../../carousel-day-actions';
import { DayDockComponent } from './day-dock.component';
import { DayPagerComponent } from './day-pager.component';
import { LoadedWeeks } from './loaded-weeks';

/** The phone's home page: one day at a time, below a calendar of its week. */
@Component({
  selector: 'app-weekly-single-day',
  imports: [
    DayDockComponent,
    DayPagerComponent,
    DaySessionsMobileComponent,
    IconComponent,
    LoadErrorComponent,
    LocalizedDatePipe,
    RouterLink,
    SwipeDirective,
    TranslatePipe,
    WeekCalendarMobileComponent,
    XpProgressMobileComponent,
  ],
  providers: [LoadedWeeks],
  templateUrl: './weekly-single-day.component.html',
  styleUrl: './weekly-single-day.component.css',
})
export class WeeklySingleDayComponent {
  private readonly router = inject(Router);
  private readonly route = inject(ActivatedRoute);
  private readonly loader = inject(DialogLoader);
  private readonly injector = inject(Injector);
  private readonly preferencesService = inject(MemberPreferencesService);
  protected readonly session = inject(LocalstorageService);
  protected readonly weeks = inject(LoadedWeeks);

  /** The date that this page last wrote into the address. Used to ignore the router's report of that change. */
  private writtenDate?: string | null;
  /** The current date when the page last checked it. If the date is different now, midnight has passed. */
  private lastToday = today();

  protected readonly activeDay = signal(today());
  protected readonly expandCalendar = signal(false);
  protected readonly day = computed(() => this.weeks.days()[this.activeDay()]);
  protected readonly hasLoaded = computed(() => Object.keys(this.weeks.days()).length > 0);
  protected readonly hasUnlinkedFiles = computed(() => !!this.day()?.unlinkedFiles.length);
  protected readonly isRaceSessionCompleted = isRaceSessionCompleted;

  protected readonly weekListRoute = `${WEEKLY_SUMMARY_ROUTE}-mobile`;
  protected readonly xpRoute = WEEKLY_XP_ROUTE;
  protected readonly weekQuery = computed(() => ({ minDate: writeDay(this.activeDay(), 'MM/DD/YYYY'), weeks: 1 }));

  protected readonly weekNote = computed(() => presentDayNote(this.activeDay()));

  private readonly preferences = answerOf(
    retriedResource({ stream: () => this.preferencesService.getMemberPreferences() }),
  );
  protected readonly runIntensityMetric = computed(() => this.preferences()?.runIntensityMetric);

  constructor() {
    this.route.queryParamMap.pipe(takeUntilDestroyed()).subscribe((query) => {
      if (query.get('minDate') === this.writtenDate && !query.has('day')) return;
      this.writtenDate = undefined;
      const day = dayInQuery(query);
      this.activeDay.set(!day || isPresentDayOver(day) ? today() : day);
      this.loadWeek();
    });

    inject(Freshness)
      .mayBeOld.pipe(takeUntilDestroyed())
      .subscribe((reason) => {
        if (reason === 'seen again') this.followToday();
        void this.weeks.load(this.activeDay(), true);
      });

    inject(NotificationsService)
      .markAllNotificationsInCalendar.pipe(takeUntilDestroyed())
      .subscribe(() => this.loadWeek());

    // A failure needs no handling here, as the page shows it already.
    inject(WeeklyPreferencesDialogs)
      .saved.pipe(takeUntilDestroyed())
      .subscribe(() => void this.weeks.reload(this.activeDay()).catch(() => undefined));
  }

  protected loadWeek(): void {
    void this.weeks.load(this.activeDay());
  }

  /**
   * After midnight, shows the new day if the page still shows the day that has just ended. If the member has changed
   * something on this page since midnight, the page stays where it is.
   */
  private followToday(): void {
    if (this.lastToday === today()) return;
    const showedToday = this.activeDay() === this.lastToday;
    this.lastToday = today();
    if (!showedToday) return;
    if (this.weeks.changedOn === this.lastToday) return this.writeAddress();
    this.show(this.lastToday);
    window.scrollTo({ top: 0, behavior: 'instant' });
  }

  protected turn(days: number): void {
    this.show(addDays(this.activeDay(), days));
  }

  protected show(day: Day): void {
    const before = this.activeDay();
    if (day === before) return;
    this.activeDay.set(day);
    if (mondayOf(day) !== mondayOf(before)) this.loadWeek();
    this.writeAddress();
  }

  /**
   * Writes the selected day into the address, so that a reload or the way back from a session leads to it again.
   * Today's date is omitted, so that the same address leads to the new day tomorrow.
   */
  private writeAddress(): void {
    const day = this.activeDay();
    this.writtenDate = day === today() ? null : writeDay(day, 'MM/DD/YYYY');
    const queryParams = { minDate: this.writtenDate };
    void this.router.navigate([], { relativeTo: this.route, queryParams, replaceUrl: true, scroll: 'manual' });
  }

  protected openPreferences(): void {
    const code = import('./weekly-preferences-sheet.component').then((m) => m.WeeklyPreferencesSheetComponent);
    void this.loader.open(code, { kind: 'sheet' });
  }

  protected openDayActions(): void {
    const onShow = this.onShow();
    if (!onShow) return;
    const code = import('./day-actions-sheet.component').then((m) => m.DayActionsSheetComponent);
    void this.loader.open(code, { kind: 'sheet', inputs: { onShow } });
  }

  protected async addSession(): Promise<void> {
    const code = await import('../../carousel-day-actions').catch(this.loader.tellMissingCode);
    const onShow = this.onShow();
    if (code && onShow) await this.injector.get(code.CarouselDayActions).run('add', onShow);
  }

  private onShow(): DayOnShow | undefined {
    const day = this.day();
    const weekData = weekOf(this.activeDay()).flatMap((date) => this.weeks.days()[date] ?? []);
    return day && { day, weekData, reload: () => this.weeks.reload(this.activeDay()) };
  }
}
