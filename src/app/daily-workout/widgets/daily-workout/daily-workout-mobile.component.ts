import {
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  Injector,
  input,
  type OnInit,
  output,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { CoachCreateSessionComponent } from '#coaching/widgets/coach-create-session/coach-create-session.component';
import { AddRaceStatus, SIDEBAR_BREAKPOINT } from '#core/constants/app-constants';
import { SINGLE_DAY_ROUTE, WEEKLY_SUMMARY_ROUTE } from '#core/constants/routes';
import { DialogLoader } from '#core/dialogs/dialog-loader';
import { MessagesService } from '#core/dialogs/messages.service';
import { isTrue } from '#core/flag';
import { Freshness } from '#core/http/freshness';
import { IconComponent } from '#core/icons/icon.component';
import { sameId } from '#core/ids';
import { noteInEntry } from '#core/platform/history-entry';
import { ViewportService } from '#core/platform/viewport.service';
import { injectWayUp } from '#core/platform/way-up';
import { LocalstorageService } from '#core/session/localstorage.service';
import { addDays, type Day, readDay, today } from '#core/time/days';
import { NotificationsService } from '#gamification/notifications.service';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { LoadingMobileComponent } from '#library/loaders/loading-mobile.component';
import { SwipeDirective } from '#library/swipe/swipe.directive';
import { InAppOnboardingLandingPageComponent } from '#onboarding/widgets/checklist/in-app-onboarding-landing-page.component';
import { RacesService } from '#schedule/races.service';
import type { Id, ScheduledSession, TrainingDay } from '#schedule/schedule.records';
import { disciplineOf, isCompleted } from '#schedule/session-rules';
import { pickDayInCalendar } from '#schedule/widgets/week-calendar-mobile/calendar-dialog';
import { DailyActualsComponent } from './cards/daily-actuals.component';
import { DailyPlannedComponent } from './cards/daily-planned.component';
import { withNote } from './cards/notes/athlete-note';
import { SessionNotesComponent } from './cards/notes/session-notes.component';
import { CoachCommentComponent } from './coach-comment.component';
import { DayAddress, type DayDirection } from './day-address';
import { SessionRemovedError, tellDayFailure } from './day-failure';
import { DayHeaderComponent } from './day-header.component';
import { type DayChoice, DayStore } from './day-store';
import type { DayActions } from './menu/day-actions';
import { SideColumnComponent } from './side/side-column.component';
import { injectSlide } from './slide';

/** Shows one day of the schedule, with one of its sessions at a time. */
@Component({
  selector: 'app-daily-workout-mobile',
  imports: [
    CoachCommentComponent,
    CoachCreateSessionComponent,
    DailyActualsComponent,
    DailyPlannedComponent,
    DayHeaderComponent,
    IconComponent,
    InAppOnboardingLandingPageComponent,
    LoadErrorComponent,
    LoadingMobileComponent,
    SessionNotesComponent,
    SideColumnComponent,
    SwipeDirective,
    TranslatePipe,
  ],
  providers: [DayStore, DayAddress],
  templateUrl: './daily-workout-mobile.component.html',
  styleUrl: './daily-workout-mobile.component.css',
  host: { '(document:keydown)': 'switchByKey($event)' },
})
export class DailyWorkoutMobileComponent implements OnInit {
  protected readonly store = inject(DayStore);
  protected readonly member = inject(LocalstorageService);
  private readonly address = inject(DayAddress);
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);
  private readonly wayUp = injectWayUp();
  private readonly messages = inject(MessagesService);
  private readonly loader = inject(DialogLoader);
  private readonly injector = inject(Injector);
  private readonly destroyRef = inject(DestroyRef);
  private readonly viewport = inject(ViewportService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** The session to show, set only in the coach's notifications. The address is then neither read nor changed. */
  readonly coachNotificationSessionId = input<Id>();
  readonly coachNotificationDay = input<string>();
  /** Emits the direction when the next or previous day has loaded. */
  readonly dataLoaded = output<DayDirection>();

  protected readonly isCompleted = isCompleted;
  protected readonly animTransition = injectSlide();
  protected readonly isCoachNotification = signal(false);
  protected readonly failedChoice = signal<DayChoice | undefined>(undefined);
  protected readonly isSessionDeleted = computed(() => this.isCoachNotification() && !!this.failedChoice());
  protected readonly isGettingStartedAvailable = computed(
    () =>
      !this.isCoachNotification() && !this.viewport.isMobile() && isTrue(this.member.athlete().gettingStartedAvailable),
  );
  protected readonly hasSideColumn = computed(
    () =>
      !this.isCoachNotification() && !this.isGettingStartedAvailable() && this.viewport.width() >= SIDEBAR_BREAKPOINT,
  );
  protected readonly hasEditor = computed(() => {
    const session = this.store.session();
    return this.member.actsAsAthlete() && !this.isCoachNotification() && !!session && disciplineOf(session) !== 'race';
  });
  protected readonly leadsToComment = signal(false);
  /** The session whose coach's note the member wants to see. The page scrolls to the note once the day has loaded. */
  protected readonly notedSessionId = signal<Id | undefined>(undefined);
  protected readonly leadsToNote = computed(() => {
    const id = this.notedSessionId();
    return !!id && !this.store.loading() && sameId(id, this.store.sessionId());
  });

  private actions?: DayActions;
  /** The current date when the member last returned to the page. Used to notice that midnight has passed. */
  private lastToday = today();

  constructor() {
    inject(NotificationsService)
      .cameFromNotifications.pipe(takeUntilDestroyed())
      .subscribe(({ conversationId, referenceId }) => {
        this.leadsToComment.set(!!conversationId);
        this.notedSessionId.set(conversationId ? undefined : referenceId);
      });
    inject(Freshness)
      .mayBeOld.pipe(takeUntilDestroyed())
      .subscribe((reason) => reason === 'seen again' && this.followToday());
    // Reload the day after a race has been added, in the checklist or the calendar, as the race changes the plan.
    inject(RacesService)
      .getAddRaceState()
      .pipe(takeUntilDestroyed())
      .subscribe(({ status }) => status === AddRaceStatus.COMPLETED && this.refresh());
  }

  ngOnInit(): void {
    this.isCoachNotification.set(!!this.coachNotificationSessionId());
    if (this.isCoachNotification()) void this.getDay(this.coachNotificationDay());
    else this.address.connect().subscribe(({ choice, direction }) => void this.open(choice, direction));
  }

  /** Resolves when the day is visible, or when the failure to load it has been reported. */
  getDay(day?: string, sessionId?: Id): Promise<void> {
    const notified = this.coachNotificationSessionId();
    return this.open(notified ? { sessionId: notified } : { day: readDay(day) ?? today(), sessionId });
  }

  nextSession(): void {
    this.store.leaveField();
    if (this.store.step(1)) this.animTransition.play('next');
  }

  prevSession(): void {
    this.store.leaveField();
    if (this.store.step(-1)) this.animTransition.play('prev');
  }

  getNextDay(): void {
    this.goTo(addDays(this.store.targetDate()!, 1), 'next');
  }

  getPrevDay(): void {
    this.goTo(addDays(this.store.targetDate()!, -1), 'prev');
  }

  back(): void {
    if (this.viewport.isMobile()) return this.openCarousel();
    const { minDate = this.store.date(), weeks = 1, scrollYPosition = 0 } = this.route.snapshot.queryParams;
    this.wayUp(this.router.createUrlTree([WEEKLY_SUMMARY_ROUTE], { queryParams: { minDate, weeks, scrollYPosition } }));
  }

  protected async open(choice: DayChoice, direction?: DayDirection): Promise<void> {
    this.store.leaveField();
    this.failedChoice.set(undefined);
    try {
      if ((await this.store.load(choice)) && direction) this.dataLoaded.emit(direction);
    } catch (failure) {
      this.failedChoice.set(choice);
      if (this.isCoachNotification()) return;
      const report = tellDayFailure(this.messages, failure);
      if (!(failure instanceof SessionRemovedError)) report?.hideWhen(() => !!this.store.day());
      else if (!this.store.day()) await this.open({ day: today() });
    }
  }

  /** Loads the day again automatically after a failure. Another failure isn't reported: the first is still visible. */
  protected openQuietly(choice: DayChoice): void {
    this.store.load(choice).catch(() => undefined);
  }

  protected refresh(): void {
    this.store.reload().catch((failure) => tellDayFailure(this.messages, failure));
  }

  protected async openCalendarModal(): Promise<void> {
    if (this.viewport.isMobile()) return this.openCarousel();
    const day = await pickDayInCalendar(this.loader, this.store.date()!);
    if (day) this.goTo(day);
  }

  protected readonly toggleTopMenu = () => this.act((actions) => actions.toggleTopMenu());
  protected readonly togglePreferences = () => this.act((actions) => actions.togglePreferences());
  protected readonly explainStress = () => this.act((actions) => actions.explainStress());
  protected readonly add = (day: TrainingDay) => this.act((actions) => actions.add(day));
  protected readonly upload = () => this.act((actions) => actions.upload(null));
  protected readonly reviewFiles = (day: TrainingDay) => this.act((actions) => actions.reviewFiles(day));

  protected async updateNotes(session: ScheduledSession, notes: string, box: SessionNotesComponent): Promise<void> {
    const isSaved = await this.act((actions) => actions.updateNotes(session, notes));
    if (isSaved) this.store.updateSession(session.sessionId, withNote(session, notes));
    else box.reopen();
  }

  /**
   * Switches to another day with the left and right arrow keys, or to another session if Shift is pressed too. Does
   * nothing if a control or a text selection needs these keys.
   */
  protected switchByKey(event: KeyboardEvent): void {
    const isForward = event.key === 'ArrowRight';
    if ((!isForward && event.key !== 'ArrowLeft') || event.defaultPrevented) return;
    const target = event.target as HTMLElement;
    const isFree = target.closest('app-day-header') || (target.contains(this.host) && !String(getSelection()));
    if (!isFree || event.altKey || event.ctrlKey || event.metaKey || !this.store.day() || this.isCoachNotification())
      return;

    event.preventDefault();
    if (event.shiftKey) return isForward ? this.nextSession() : this.prevSession();
    return isForward ? this.getNextDay() : this.getPrevDay();
  }

  /**
   * Shows the new day if midnight has passed and the page still shows the day that was today. If the member is writing
   * about the session, or has saved something since midnight, the page keeps its day, as if the member had chosen it.
   * If the new day can't be read, as before the network is up in the morning, tries again next time.
   */
  private followToday(): void {
    const former = this.lastToday;
    if (former === today()) return;
    const showedToday = this.store.targetDate() === former;
    this.lastToday = today();
    if (!showedToday || this.isCoachNotification()) return;
    if (this.store.mustStay() || this.store.changedOn === this.lastToday) return noteInEntry({ presentDay: undefined });
    this.address.pushNextDay();
    this.store.load({ day: this.lastToday }).then(
      (isShown) => isShown && window.scrollTo({ top: 0, behavior: 'instant' }),
      () => (this.lastToday = former),
    );
  }

  private goTo(day: Day, direction?: DayDirection): void {
    if (this.isCoachNotification()) return;
    this.address.pushNextDay();
    void this.open({ day }, direction);
  }

  private openCarousel(): void {
    this.wayUp(this.router.createUrlTree([SINGLE_DAY_ROUTE], { queryParams: { minDate: this.store.day()?.date } }));
  }

  /** Runs an action or opens a sheet. Their code loads when first needed, to keep the page's own code small. */
  private async act<Result>(use: (actions: DayActions) => Result): Promise<Awaited<Result> | undefined> {
    const code = await import('./menu/day-actions').catch(this.loader.tellMissingCode);
    if (!code || this.destroyRef.destroyed) return undefined;
    return await use((this.actions ??= code.DayActions.createFor(this.injector)));
  }
}
