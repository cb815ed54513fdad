import { HttpErrorResponse, HttpStatusCode } from '@angular/common/http';
import { computed, DestroyRef, inject, linkedSignal, Service, signal } from '@angular/core';
import { rxResource, takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import {
  catchError,
  delay,
  delayWhen,
  firstValueFrom,
  fromEvent,
  map,
  type Observable,
  of,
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

/** What to show: a day, perhaps at one of its sessions, or the day that holds a session. */
export type DayChoice = { day: Day; sessionId?: Id } | { day?: undefined; sessionId: Id };

export type SessionView = MemberPreferences['sessionView'];

/** The prescription needs a view, and must not be missing because the preferences are. */
const USUAL_PREFERENCES: Partial<MemberPreferences> = { sessionView: 'EXPANDED' };
/** The first day waits this long for them at most; drawn without them, the session would jump when they come. */
const PREFERENCES_WAIT_MS = 300;
/** A press takes the focus before it counts, and is meant for what was on show then. */
const PRESS_MS = 500;

/** The day and the session on show, and what belongs to them. Each screen has its own. */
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

  /** Stays until another day has arrived. */
  readonly day = this.shown.asReadonly();
  readonly date = computed(() => this.day() && calendarDayOf(this.day()!));
  readonly loading = computed(() => !!this.awaited());
  /** Where the member is heading: steps count from here, so that quick ones add up. */
  readonly targetDate = computed(() => this.awaited()?.day ?? this.date());
  readonly session = computed(() =>
    this.day()?.sessions.find(({ sessionId }) => sameId(sessionId, this.selectedSessionId())),
  );
  readonly sessionId = computed(() => this.session()?.sessionId);
  /** Sessions have changed. If that was on the day on show, it has been read again, where possible. */
  readonly changes = this.changed.asObservable();
  /** When the member last changed something here. */
  changedOn?: Day;
  readonly files = new SessionFiles(this.session, this.date);

  private readonly plannedId = computed(() => {
    const session = this.session();
    return session && !isCompleted(session) ? session.sessionId : undefined;
  });
  private readonly resourcesRead = rxResource({
    params: this.plannedId,
    stream: ({ params }) => afterPaint(this.weekly.getSessionVideos(params)),
  });
  private readonly availabilityRead = rxResource({
    params: this.sessionId,
    stream: ({ params }) => afterPaint(this.workouts.isWorkoutDataAvailable(params)),
  });
  private readonly xpRead = rxResource({
    params: computed(() => (this.session() ? this.date() : undefined)),
    stream: ({ params }) => afterPaint(this.xp.getXpScoreByInterval(params)),
  });
  private readonly preferencesRead = this.memberPreferences.getMemberPreferences().pipe(
    catchError(() => of(USUAL_PREFERENCES)),
    shareReplay(1),
  );

  private readonly score = answerOf(this.xpRead);
  private readonly preferences = toSignal(this.preferencesRead);

  readonly resources = answerOf(this.resourcesRead);
  readonly availability = answerOf(this.availabilityRead);
  /** Null while it is on its way. */
  readonly sessionXP = computed<XpDayScore | null>(
    () => this.score()?.dayScore ?? (this.xpRead.isLoading() ? null : {}),
  );
  readonly runIntensityMetric = computed(() => this.preferences()?.runIntensityMetric);
  readonly defaultSessionView = linkedSignal(() => this.preferences()?.sessionView);
  /** What was chosen in the export sheet lasts as long as the session is on show. */
  readonly exportChoices = linkedSignal<unknown, WorkoutExportOptions | undefined>({
    source: this.sessionId,
    computation: () => undefined,
  });

  constructor() {
    const read = () => (this.date() && !this.awaited() ? this.request({ day: this.date()! }) : undefined);
    this.freshness.retryFailed(this.resourcesRead, this.availabilityRead, this.xpRead);
    this.freshness
      .renew(() => read()?.pipe(takeUntil(this.superseded)))
      .pipe(takeUntilDestroyed())
      .subscribe((day) => {
        if (!isAlike(day, this.day()) && this.show(day, this.selectedSessionId())) this.changed.next();
      });
  }

  /** For where something is written about the session on show: what would take its place waits until the field is left. */
  stayWhile(isWrittenAbout: () => boolean): void {
    this.isWrittenAbout = isWrittenAbout;
  }

  /** The session on show must stay for now. What had to wait is read again afterwards. */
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

  /** For a member who turns to something else by a gesture, which leaves the cursor where it is. */
  leaveField(): void {
    if (this.isWrittenAbout()) (document.activeElement as HTMLElement).blur();
  }

  /**
   * The latest choice wins: false when a later one came first, or the session on show must stay. Fails when the day cannot
   * be read.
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

  /** After a change. A member who has moved on meanwhile is not brought back. False when a later reading came first. */
  async reload(): Promise<boolean> {
    const day = this.date();
    const choice = this.awaited() ?? (day && { day });
    try {
      return !choice || this.page.destroyed || (await this.load({ ...choice }));
    } finally {
      this.tellChange();
    }
  }

  /**
   * After a save of a session, whose day is read again. What was saved is on show in any case, also where that takes
   * long or fails.
   */
  readonly showSaved: ShowSaved = async (sessionId, { weatherData, ...saved } = {}) => {
    const reading = this.reload().catch(() => {
      this.toasts.show(TranslateHolder.instant('menuAction.notReloaded'), 'error');
      return false;
    });
    const isRead = await Promise.race([reading, firstValueFrom(timer(LONGEST_RELOAD_MS).pipe(map(() => false)))]);
    // The forms in which values are sent can be shown as well.
    if (!isRead) this.updateSession(sessionId, saved as Partial<ScheduledSession>);
  };

  /** After a change on another day, whose week may be the same. */
  tellChange(): void {
    this.changedOn = today();
    if (this.page.destroyed) this.freshness.tellChange();
    else this.changed.next();
  }

  select(session: ScheduledSession): void {
    this.selectedSessionId.set(session.sessionId);
  }

  /** Takes in what was saved of a session, without reading the day again. Nothing happens once its day has gone. */
  updateSession(sessionId: Id, changes: Partial<ScheduledSession>): void {
    const day = this.day();
    const index = day?.sessions.findIndex((session) => sameId(session.sessionId, sessionId)) ?? -1;
    if (!day || index < 0) return;
    this.shown.set({ ...day, sessions: day.sessions.with(index, { ...day.sessions[index]!, ...changes }) });
  }

  /** After the last session comes the first. False when the day has no other. */
  step(direction: 1 | -1): boolean {
    const sessions = this.day()?.sessions ?? [];
    if (sessions.length < 2) return false;
    this.select(sessions.at((sessions.indexOf(this.session()!) + direction) % sessions.length)!);
    return true;
  }

  /** It stands in the place of a session that has gone, as when an assessment is reverted. */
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
    // A completed session has another card, with a field of its own.
    const isSame =
      session && before && sameId(session.sessionId, formerId) && isCompleted(session) === isCompleted(before);
    if (!isSame && this.mustStay()) return false;
    this.shown.set(day);
    this.selectedSessionId.set(session?.sessionId);

    // Another day or session is read by itself; the same one may have changed.
    if (this.date() === formerDate) readAgain(this.xpRead);
    if (this.sessionId() === formerId) {
      readAgain(this.resourcesRead);
      readAgain(this.availabilityRead);
    }
    return true;
  }
}
