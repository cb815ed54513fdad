import { Dialog } from '@angular/cdk/dialog';
import { CdkDropListGroup } from '@angular/cdk/drag-drop';
import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  Injector,
  linkedSignal,
  signal,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, type NavigationExtras, type ParamMap, Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { auditTime, debounce, debounceTime, filter, merge, Subject, timer } from 'rxjs';
import { DEBOUNCE_MS } from '#core/constants/app-constants';
import { DialogLoader } from '#core/dialogs/dialog-loader';
import { answerOf } from '#core/http/answer-of';
import { Freshness } from '#core/http/freshness';
import { retriedResource } from '#core/http/retried-resource';
import { IconComponent } from '#core/icons/icon.component';
import { LocalizedDatePipe } from '#core/language/localized-date.pipe';
import { TranslationService } from '#core/language/translation.service';
import { type EntryNotes, entryNotes, isPresentDayOver, presentDayNote } from '#core/platform/history-entry';
import { NavigationStateService } from '#core/platform/navigation-state.service';
import { type ScrollPosition, ScrollService } from '#core/platform/scroll.service';
import { ViewportService } from '#core/platform/viewport.service';
import { MemberPreferencesService } from '#core/profile/member-preferences.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { addDays, readDay, toDate, today } from '#core/time/days';
import { MondayVideoService } from '#gamification/monday-video.service';
import { NotificationsService } from '#gamification/notifications.service';
import { FooterComponent } from '#library/footer/footer.component';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { LoadingMobileComponent } from '#library/loaders/loading-mobile.component';
import { LoadingOverlayComponent } from '#library/loaders/loading-overlay.component';
import { WeeklyPreferencesDialogs } from '#preferences/widgets/weekly-preferences/weekly-preferences-dialogs';
import type { TrainingWeek } from '#schedule/schedule.records';
import { calendarDayOf } from '#schedule/session-rules';
import { pickDayInCalendar } from '#schedule/widgets/week-calendar-mobile/calendar-dialog';
import { ShownWeeks } from '../../shown-weeks';
import {
  rangeOf,
  readWeekQuery,
  type WeeklySummaryQuery,
  type WeekRange,
  weekQuery,
  weeksBeforeStart,
} from '../../week-rules';
import { type DroppedSession, SingleWeekComponent } from './single-week.component';

const MAX_WEEKS_SHOWN = 4;
/** How often the links to a day are updated during scrolling. They contain the scroll position for the way back. */
const LINK_UPDATE_MS = 100;

/** How long the weeks still stay as they are after a press, since its click must open the session that was pressed. */
const CLICK_MS = 100;

/** For an address whose other parameters no longer apply. */
const ANEW = { queryParamsHandling: 'replace' } as const;
/** The `info` of a navigation that the member hasn't asked for, so that no message reports its failure. */
const BY_ITSELF = 'by itself';

/** The page with one to four weeks. Its controls only change the address, and the page follows the address. */
@Component({
  selector: 'app-weekly-summary',
  imports: [
    CdkDropListGroup,
    FooterComponent,
    IconComponent,
    LoadErrorComponent,
    LoadingMobileComponent,
    LoadingOverlayComponent,
    LocalizedDatePipe,
    SingleWeekComponent,
    TranslatePipe,
  ],
  providers: [ShownWeeks],
  templateUrl: './weekly-summary.component.html',
  styleUrl: './weekly-summary.component.css',
  host: { '(pointerdown)': 'noteScrollPosition()' },
})
export class WeeklySummaryComponent {
  private readonly router = inject(Router);
  private readonly route = inject(ActivatedRoute);
  private readonly loader = inject(DialogLoader);
  private readonly injector = inject(Injector);
  private readonly dialog = inject(Dialog);
  private readonly session = inject(LocalstorageService);
  private readonly preferencesService = inject(MemberPreferencesService);
  private readonly preferenceDialogs = inject(WeeklyPreferencesDialogs);
  protected readonly shown = inject(ShownWeeks);
  protected readonly isMobile = inject(ViewportService).isMobile;

  /** While a dialog is open, the page is fixed, and has no scroll position of its own. */
  private readonly isPageInFront = () => this.dialog.openDialogs.length === 0;
  private readonly isLoadedAnew = inject(NavigationStateService).isLoadedAnew;
  private readonly scrollY = signal(0);
  private hasQuery = false;
  /**
   * The address of the weeks that were shown last. The page returns to it if other weeks can't be read. Until any are
   * shown, it is that of the first ones, which load later by themselves if they have failed.
   */
  private lastShown?: { query: WeeklySummaryQuery; notes: EntryNotes };
  /**
   * Whether the page is about to scroll by itself, because a week was just removed, or because it returns to its position
   * when the message about a failed reading is closed. On a phone, it may then be at its bottom, which must not load a
   * week.
   */
  private scrollsByItself = false;

  protected readonly minDate = signal(today());
  protected readonly noOfWeeks = signal(1);
  /** Emits true when the grid is pressed, and false when the press ends. */
  protected readonly presses = new Subject<boolean>();
  protected readonly isDragging = signal(false);
  /** No click follows a drag, so it ends at once: the dropped session would jump back to its former day for a moment. */
  private readonly isPressed = toSignal(
    this.presses.pipe(debounce((isDown) => timer(isDown || this.isDragging() ? 0 : CLICK_MS))),
  );
  /**
   * The weeks on show. They don't change while a session is pressed or dragged, since the grid would fill its card with
   * another session, which would then be moved.
   */
  protected readonly multipleWeeks = linkedSignal<TrainingWeek[] | undefined, TrainingWeek[] | undefined>({
    source: this.shown.weeks,
    computation: (weeks, former) => (this.isPressed() || this.isDragging() ? former?.value : weeks),
  });
  protected readonly dropped = signal<DroppedSession | undefined>(undefined);
  protected readonly canLoadMore = computed(() => this.noOfWeeks() < MAX_WEEKS_SHOWN);
  protected readonly weeklyQuery = computed(() => ({
    ...weekQuery(this.minDate(), this.noOfWeeks()),
    scrollYPosition: this.scrollY(),
  }));

  private readonly language = inject(TranslationService).language;
  /** Announced by screen readers when the weeks change, since the heading contains only the month. */
  protected readonly daysOnShow = computed(() => {
    const days = this.multipleWeeks()?.flatMap((week) => week.days.map((day) => toDate(calendarDayOf(day)))) ?? [];
    const format = new Intl.DateTimeFormat(this.language(), { day: 'numeric', month: 'long' });
    return days.length ? format.formatRange(days[0]!, days.at(-1)!) : '';
  });

  private readonly preferences = answerOf(
    retriedResource({ stream: () => this.preferencesService.getMemberPreferences() }),
  );
  protected readonly runIntensityMetric = computed(() => this.preferences()?.runIntensityMetric);

  constructor() {
    this.route.queryParamMap.pipe(takeUntilDestroyed()).subscribe((query) => this.onQueryParamsChange(query));
    this.followScrolling();
    inject(Freshness)
      .mayBeOld.pipe(takeUntilDestroyed())
      .subscribe((reason) => reason === 'seen again' && !this.router.currentNavigation() && this.followToday());

    merge(inject(NotificationsService).markAllNotificationsInCalendar, this.preferenceDialogs.saved)
      .pipe(takeUntilDestroyed())
      .subscribe(() => void this.getWeek(0, (range) => this.shown.load(range)));

    const videos = inject(MondayVideoService);
    effect((onCleanup) => {
      const mondays = this.multipleWeeks()?.flatMap(({ days }) => days.slice(0, 1).map(calendarDayOf));
      if (!mondays?.length) return;
      const reading = videos.getNewMondayVideos(mondays);
      onCleanup(() => reading.unsubscribe());
    });
  }

  protected previousWeek(): void {
    this.turnPage(-1);
  }

  protected nextWeek(): void {
    this.turnPage(1);
  }

  protected increaseNoOfWeeks(): void {
    if (this.canLoadMore()) this.changeNoOfWeeks(1);
  }

  protected decreaseNoOfWeeks(): void {
    this.scrollsByItself = true;
    if (this.noOfWeeks() > 1) this.changeNoOfWeeks(-1);
  }

  protected async openCalendarModal(): Promise<void> {
    const day = await pickDayInCalendar(this.loader, this.minDate());
    const isShown = this.multipleWeeks()?.some(({ days }) => days.map(calendarDayOf).includes(day!));
    if (day && !isShown) this.writeQuery(weekQuery(day, this.noOfWeeks()));
  }

  protected openSchedulePreferencesModal(): void {
    void this.preferenceDialogs.openMenu();
  }

  /**
   * Writes the scroll position into the address, to restore it later. Also called at every press, since a press may
   * open another page before the scrolling has ended.
   */
  protected noteScrollPosition(): void {
    const scrollYPosition = Math.round(window.scrollY);
    const isNew = scrollYPosition !== readWeekQuery(this.route.snapshot.queryParamMap).scrollY;
    // A new navigation would cancel the current one.
    if (isNew && this.multipleWeeks() && !this.router.currentNavigation()) this.writeQuery({ scrollYPosition });
  }

  protected async getWeek(scrollY = 0, read = (range: WeekRange) => this.shown.show(range)): Promise<void> {
    const query = weekQuery(this.minDate(), this.noOfWeeks());
    const address = { query, notes: { presentDay: entryNotes().presentDay } };
    this.lastShown ??= address;
    const isFirst = !this.multipleWeeks();
    const outcome = await read(this.range());
    // Return to the weeks that were shown last, but not during a navigation: if the failure has ended the sign-in, the
    // login page is being opened.
    if (outcome === 'failed' && !isFirst && !this.router.currentNavigation()) {
      this.scrollsByItself = this.scrollY() > 0 && !this.isPageInFront();
      this.writeQuery(this.lastShown.query, { state: this.lastShown.notes });
    }
    if (outcome !== 'shown') return;
    this.lastShown = address;
    if (isFirst && scrollY)
      afterNextRender(() => window.scrollTo({ top: scrollY, behavior: 'instant' }), { injector: this.injector });
  }

  private onQueryParamsChange(query: ParamMap): void {
    const { day, count, scrollY } = readWeekQuery(query);
    // When the page opens after midnight, move on to the new day only if the application has just started: a member who
    // comes back from a session must find the weeks that they left.
    if (this.isLoadedAnew() && isPresentDayOver(day)) return this.writeQuery(weekQuery(today(), count), ANEW);
    if (!count) return this.writeQuery(weekQuery(today(), this.usualNoOfWeeks()), ANEW);
    if (!day) {
      if (query.get('minDate')) this.shown.reportFailure();
      return this.writeQuery(weekQuery(today(), count));
    }
    if (this.hasQuery && day === this.minDate() && count === this.noOfWeeks()) return;
    // Set `scrollY` now, without waiting until the page has scrolled back: the links to the days contain it, and may be
    // pressed at any time.
    if (!this.hasQuery) this.scrollY.set(scrollY);
    this.hasQuery = true;
    this.minDate.set(day);
    this.noOfWeeks.set(count);
    const isQuiet = this.router.currentNavigation()?.extras.info === BY_ITSELF;
    void this.getWeek(scrollY, (range) => this.shown.show(range, isQuiet));
  }

  /**
   * Shows the new day if the day in the address was the current one, but has ended. If its week can't be read, as before
   * the network is up in the morning, the address returns to the former day, and the next call tries again.
   */
  private followToday(): void {
    const { day, count } = readWeekQuery(this.route.snapshot.queryParamMap);
    if (isPresentDayOver(day)) this.writeQuery(weekQuery(today(), count), { ...ANEW, info: BY_ITSELF });
  }

  private usualNoOfWeeks(): number {
    const ofCoach = Math.trunc(Number(this.session.coach().coachPreferencesRes?.numberOfWeeksToPresent));
    return this.session.actsAsAthlete() && ofCoach > 0 ? ofCoach : 1;
  }

  private range() {
    return rangeOf(this.minDate(), this.noOfWeeks(), this.session.actsAsAthlete());
  }

  private turnPage(pages: number): void {
    this.writeQuery(weekQuery(addDays(this.minDate(), pages * 7 * this.noOfWeeks()), this.noOfWeeks()));
  }

  /**
   * Adds or removes a week at the end. If an acting coach sees three weeks, they begin one week before the start date.
   * The start date is therefore shifted when the number changes to or from three, so that the first week stays.
   */
  private changeNoOfWeeks(step: number): void {
    if (this.shown.pending()) return;
    const [count, asCoach] = [this.noOfWeeks(), this.session.actsAsAthlete()];
    const shift = weeksBeforeStart(count + step, asCoach) - weeksBeforeStart(count, asCoach);
    const query = weekQuery(addDays(this.minDate(), 7 * shift), count + step);
    this.writeQuery({ ...query, scrollYPosition: Math.round(window.scrollY) });
  }

  private followScrolling(): void {
    const service = inject(ScrollService);
    const scrolling = service.scroll.pipe(filter(this.isPageInFront));
    scrolling
      .pipe(auditTime(LINK_UPDATE_MS), filter(this.isPageInFront), takeUntilDestroyed())
      .subscribe(() => this.scrollY.set(Math.round(window.scrollY)));
    scrolling
      .pipe(debounceTime(DEBOUNCE_MS), filter(this.isPageInFront), takeUntilDestroyed())
      .subscribe((position) => this.onScroll(position));
    service.attach();
    inject(DestroyRef).onDestroy(() => service.detach());
  }

  private onScroll({ isScrolledToBottom }: ScrollPosition): void {
    const grows = isScrolledToBottom && this.isMobile() && !this.scrollsByItself && this.canLoadMore();
    this.scrollsByItself = false;
    if (grows && !this.router.currentNavigation()) this.increaseNoOfWeeks();
    else this.noteScrollPosition();
  }

  private writeQuery(queryParams: Partial<WeeklySummaryQuery>, extras: NavigationExtras = {}): void {
    const { day } = readWeekQuery(this.route.snapshot.queryParamMap);
    void this.router.navigate([], {
      state: presentDayNote(readDay(queryParams.minDate) ?? day, day),
      relativeTo: this.route,
      queryParams,
      queryParamsHandling: 'merge',
      replaceUrl: true,
      scroll: 'manual',
      ...extras,
    });
  }
}
