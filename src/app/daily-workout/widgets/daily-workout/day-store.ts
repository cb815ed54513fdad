import { HttpErrorResponse, HttpStatusCode } from '@angular/common/http';
import { computed, DestroyRef, inject, linkedSignal, Service, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import {
  catchError,
  delay,
  delayWhen,
  firstValueFrom,
  fromEvent,
  map,
  type Observable,
  race,
  shareReplay,
  Subject,
  take,
  takeUntil,
  tap,
  timer,
} from 'rxjs';
import { LONGEST_RELOAD_MS } from '#core/constants/app-constants';
import { answerOf, readAgain } from '#core/http/answer-of';
import { isAlike } from '#core/edits';
import { Freshness } from '#core/http/freshness';
import { retriedResource } from '#core/http/retried-resource';
import { sameId } from '#core/ids';
import { TranslateHolder } from '#core/language/translate-holder';
import { afterPaint } from '#core/platform/after-paint';
import { GeolocationService } from '#core/position/geolocation.service';
import { MemberPreferencesService } from '#core/profile/member-preferences.service';
import type { MemberPreferences } from '#core/profile/profile.records';
import { type Day, today } from '#core/time/days';
import { ToastService } from '#core/toast/toast.service';
import type { XpDayScore } from '#gamification/xp.records';
import { XpService } from '#gamification/xp.service';
import type { ShowSaved } from '#schedule/actions/action-runner';
import type { Id, ScheduledSession, TrainingDay } from '#schedule/schedule.records';
import { calendarDayOf, isCompleted } from '#schedule/session-rules';
import { SessionService } from '#schedule/session.service';
import { WeeklyService } from '#schedule/weekly.service';
import type { WorkoutExportOptions } from '#schedule/workout-export.records';
import { SessionFiles } from '#session-data/session-files';
import { SessionRemovedError } from './day-failure';

/** The day to load: either a date, with an optional session to select, or the day that contains a given session. */
export type DayChoice = { day: Day; sessionId?: Id } | { day?: undefined; sessionId: Id };

export type SessionView = MemberPreferences['sessionView'];

/** Replaces preferences that can't be read. Without a `sessionView`, the prescription would be hidden. */
const USUAL_PREFERENCES: Partial<MemberPreferences> = { sessionView: 'EXPANDED' };
/** How long a loaded day may wait for the preferences. A day that is shown without them jumps when they arrive. */
const PREFERENCES_WAIT_MS = 300;
/**
 * How long to wait after a field has lost the focus before the day is read again. If the member presses a button, the
 * field loses the focus before the click, and the button must still be there when the click follows.
 */
const PRESS_MS = 500;

/** The day and the session that a screen shows, with the data that belongs to them. Each screen has its own store. */
@Service({ autoProvided: false })
export class DayStore {
  private readonly weekly = inject(WeeklyService);
  private readonly workouts = inject(SessionService);
  private readonly xp = inject(XpService);
  private readonly memberPreferences = inject(MemberPreferencesService);
  private readonly geolocation = inject(GeolocationService);
  private readonly freshness = inject(Freshness);
  private readonly toasts = inject(ToastService);
  private readonly page = inject(DestroyRef);

  private readonly shown = signal<TrainingDay | undefined>(undefined);
  private readonly awaited = signal<DayChoice | undefined>(undefined);
  private readonly selectedSessionId = signal<Id | undefined>(undefined);
  private readonly superseded = new Subject<void>();
  private readonly changed = new Subject<void>();
  private isWrittenAbout = () => false;
  private isLeaveAwaited = false;

  /** The shown day. It stays until another one has loaded. */
  readonly day = this.shown.asReadonly();
  readonly date = computed(() => this.day() && calendarDayOf(this.day()!));
  readonly loading = computed(() => !!this.awaited());
  /** The day that is loading, or else the shown one. "Next day" counts from it, so that quick presses add up. */
  readonly targetDate = computed(() => this.awaited()?.day ?? this.date());
  readonly session = computed(() =>
    this.day()?.sessions.find(({ sessionId }) => sameId(sessionId, this.selectedSessionId())),
  );
  readonly sessionId = computed(() => this.session()?.sessionId);
  /** Emits after sessions have changed and, if the shown day is affected, after the attempt to reload it. */
  readonly changes = this.changed.asObservable();
  /** The date on which the member last changed something on this screen. */
  changedOn?: Day;
  readonly files = new SessionFiles(this.session, this.date);

  private readonly plannedId = computed(() => {
    const session = this.session();
    return session && !isCompleted(session) ? session.sessionId : undefined;
  });
  private readonly resourcesRead = retriedResource({
    params: this.plannedId,
    stream: ({ params }) => afterPaint(this.weekly.getSessionVideos(params)),
  });
  private readonly availabilityRead = retriedResource({
    params: this.sessionId,
    stream: ({ params }) => afterPaint(this.workouts.isWorkoutDataAvailable(params)),
  });
  private readonly xpRead = retriedResource({
    params: computed(() => (this.session() ? this.date() : undefined)),
    stream: ({ params }) => afterPaint(this.xp.getXpScoreByInterval(params)),
  });
  private readonly preferencesRead = this.memberPreferences.getMemberPreferences().pipe(
    this.freshness.withStandIn(() => USUAL_PREFERENCES),
    takeUntilDestroyed(),
    shareReplay(1),
  );

  private readonly score = answerOf(this.xpRead);
  private readonly preferences = toSignal(this.preferencesRead);

  readonly resources = answerOf(this.resourcesRead);
  readonly availability = answerOf(this.availabilityRead);
  /** The XP for the shown day's sessions. Null while the XP is loading. */
  readonly sessionXP = computed<XpDayScore | null>(
    () => this.score()?.dayScore ?? (this.xpRead.isLoading() ? null : {}),
  );
  readonly runIntensityMetric = computed(() => this.preferences()?.runIntensityMetric);
  readonly defaultSessionView = linkedSignal(() => this.preferences()?.sessionView);
  /** The choices made in the export sheet. They are kept until another session is shown. */
  readonly exportChoices = linkedSignal<unknown, WorkoutExportOptions | undefined>({
    source: this.sessionId,
    computation: () => undefined,
  });

  constructor() {
    const read = () => (this.date() && !this.awaited() ? this.request({ day: this.date()! }) : undefined);
    this.freshness
      .renew(() => read()?.pipe(takeUntil(this.superseded)))
      .pipe(takeUntilDestroyed())
      .subscribe((day) => {
        if (!isAlike(day, this.day()) && this.show(day, this.selectedSessionId())) this.changed.next();
      });
  }

  /**
   * Registers a function that returns whether the member is writing about the shown session. While it returns true, no
   * day that loads can replace that session.
   */
  stayWhile(isWrittenAbout: () => boolean): void {
    this.isWrittenAbout = isWrittenAbout;
  }

  /**
   * Whether the shown session must stay, because the member is writing about it. If so, the day is read again once the
   * field has lost the focus.
   */
  mustStay(): boolean {
    if (!this.isWrittenAbout()) return false;
    if (!this.isLeaveAwaited) {
      this.isLeaveAwaited = true;
      fromEvent(document, 'focusout')
        .pipe(take(1), delay(PRESS_MS), takeUntilDestroyed(this.page))
        .subscribe(() => {
          this.isLeaveAwaited = false;
          this.freshness.tellChange();
        });
    }
    return true;
  }

  /**
   * Removes the focus from a field in which the member is writing about the session, so that another session can be
   * shown. A press elsewhere removes the focus by itself, but a swipe doesn't.
   */
  leaveField(): void {
    if (this.isWrittenAbout()) (document.activeElement as HTMLElement).blur();
  }

  /**
   * Loads a day and returns whether it is now shown. It isn't if a later call has replaced this one, or if the shown
   * session must stay. Rejects if the day can't be read.
   */
  async load(choice: DayChoice): Promise<boolean> {
    this.superseded.next();
    this.awaited.set(choice);
    const request = this.request(choice).pipe(
      delayWhen(() => race(this.preferencesRead, timer(PREFERENCES_WAIT_MS))),
      takeUntil(this.superseded),
      takeUntilDestroyed(this.page),
    );
    try {
      const day = await firstValueFrom(request, { defaultValue: undefined });
      if (!day || this.awaited() !== choice) return false;
      return this.show(day, choice.sessionId ?? this.selectedSessionId());
    } finally {
      if (this.awaited() === choice) this.awaited.set(undefined);
    }
  }

  /** Reloads the day that is loading or else the shown one, then reports the change. Returns false if `load` does. */
  async reload(): Promise<boolean> {
    const day = this.date();
    const choice = this.awaited() ?? (day && { day });
    try {
      return !choice || this.page.destroyed || (await this.load({ ...choice }));
    } finally {
      this.tellChange();
    }
  }

  /** Reads the day again after a session was saved. If that fails or takes too long, shows the saved values anyway. */
  readonly showSaved: ShowSaved = async (sessionId, { weatherData, ...saved } = {}) => {
    const reading = this.reload().catch(() => {
      this.toasts.show(TranslateHolder.instant('menuAction.notReloaded'), 'error');
      return false;
    });
    const isRead = await Promise.race([reading, firstValueFrom(timer(LONGEST_RELOAD_MS).pipe(map(() => false)))]);
    // The cast is safe: the screen can also show values in the format in which they are sent.
    if (!isRead) this.updateSession(sessionId, saved as Partial<ScheduledSession>);
  };

  /**
   * Tells the rest of the screen that sessions have changed, without reading the day again. Call it after changes on
   * other days too, as they can affect the score of the shown week.
   */
  tellChange(): void {
    this.changedOn = today();
    if (this.page.destroyed) this.freshness.tellChange();
    else this.changed.next();
  }

  select(session: ScheduledSession): void {
    this.selectedSessionId.set(session.sessionId);
  }

  /** Applies saved changes to a session without reading the day again. Does nothing if its day is no longer shown. */
  updateSession(sessionId: Id, changes: Partial<ScheduledSession>): void {
    const day = this.day();
    const index = day?.sessions.findIndex((session) => sameId(session.sessionId, sessionId)) ?? -1;
    if (!day || index < 0) return;
    this.shown.set({ ...day, sessions: day.sessions.with(index, { ...day.sessions[index]!, ...changes }) });
  }

  /** Selects the next or previous session, wrapping around at the ends. Returns false if the day has no other. */
  step(direction: 1 | -1): boolean {
    const sessions = this.day()?.sessions ?? [];
    if (sessions.length < 2) return false;
    this.select(sessions.at((sessions.indexOf(this.session()!) + direction) % sessions.length)!);
    return true;
  }

  /**
   * Returns a session that the reloaded day has gained. If the selected session is gone, this one is selected instead:
   * reverting an assessment, for example, replaces its session with a new one.
   */
  private newcomerOf(day: TrainingDay): ScheduledSession | undefined {
    if (this.date() !== calendarDayOf(day)) return undefined;
    return day.sessions.find(
      ({ sessionId }) => !this.day()!.sessions.some((each) => sameId(each.sessionId, sessionId)),
    );
  }

  private request({ day, sessionId }: DayChoice): Observable<TrainingDay> {
    const position = this.geolocation.lastKnownPosition();
    if (day !== undefined) return this.weekly.getNextDate(day, position);
    return this.weekly.getSession(sessionId, position).pipe(
      tap(({ noData }) => {
        if (noData) throw new SessionRemovedError();
      }),
      catchError((failure) => {
        const isUnknown = failure instanceof HttpErrorResponse && failure.status === HttpStatusCode.NotFound;
        throw isUnknown ? new SessionRemovedError() : failure;
      }),
    );
  }

  private show(day: TrainingDay, wanted: Id | undefined): boolean {
    const [formerDate, formerId] = [this.date(), this.sessionId()];
    const session =
      day.sessions.find(({ sessionId }) => sameId(sessionId, wanted)) ?? this.newcomerOf(day) ?? day.sessions[0];
    const before = this.session();
    // Once a session is completed, another card shows it. That would remove the field in which the member is writing.
    const isSame =
      session && before && sameId(session.sessionId, formerId) && isCompleted(session) === isCompleted(before);
    if (!isSame && this.mustStay()) return false;
    this.shown.set(day);
    this.selectedSessionId.set(session?.sessionId);

    // For another day or session, these resources load automatically. For the same one, they must be read again here.
    if (this.date() === formerDate) readAgain(this.xpRead);
    if (this.sessionId() === formerId) {
      readAgain(this.resourcesRead);
      readAgain(this.availabilityRead);
    }
    return true;
  }
}
