import { inject, Service } from '@angular/core';
import { forkJoin, map, type Observable, of, switchMap } from 'rxjs';
import { listOrEmpty, ONLY_READS, payloadIfAny } from '#core/http/api.service';
import type { ServiceEnvelope } from '#core/http/envelope.records';
import { unlessStored } from '#core/http/unless-stored';
import { WriteQueue } from '#core/http/write-queue';
import { sameId } from '#core/ids';
import { type Coordinates, GeolocationService } from '#core/position/geolocation.service';
import { addDays, type Day, readDay, writeDay } from '#core/time/days';
import { athleteSession, coachBlankSession } from './new-session';
import type {
  CoachSessionPlan,
  MapPoint,
  NewlyGenerated,
  NewSessionInput,
  PartialUpdateRequest,
  ReplaceWithAssessmentRequest,
  ScheduleDeleteItem,
  ScheduleDeleteResult,
  ScheduleScope,
  SessionPatch,
  WeatherOverrides,
} from './schedule-request.records';
import type {
  ClosestWeather,
  FitProfile,
  Id,
  MultiWeekSchedule,
  ScheduledSession,
  SessionStackOption,
  SessionZoneOption,
  TrainingDay,
  WeekWorkload,
  WorkoutResource,
} from './schedule.records';
import { ATHLETE, SCHEDULE, ScheduleRequests, segments } from './schedule-requests';
import {
  asksForDevicePosition,
  completeDay,
  coordinatesOrNull,
  monthFirst,
  scopedIds,
  workloadOf,
} from './schedule-wire';
import { holdsPatch, isSameWeather } from './stored-patch';
import { weatherOf } from './weather';

/** Reads and changes the schedule, and caches nothing. Most changes go through `ScheduleActions`. */
@Service()
export class WeeklyService extends ScheduleRequests {
  private readonly geolocation = inject(GeolocationService);
  private readonly queue = inject(WriteQueue);

  // Days and weeks

  getMultiWeekSchedule(fromDate: Day, toDate: Day): Observable<MultiWeekSchedule> {
    return this.api
      .read<Partial<MultiWeekSchedule> | undefined>(`${SCHEDULE}/multi-week-schedule`, { query: { fromDate, toDate } })
      .pipe(
        map((schedule) => ({
          weeks: (schedule?.weeks ?? []).map((week) => ({
            ...week,
            days: (week.days ?? []).map((day, index) =>
              completeDay(day, addDays(readDay(week.weekStart) ?? fromDate, index)),
            ),
          })),
        })),
      );
  }

  /** Reads a day. If there is no schedule for it, emits an empty day with `noData`. */
  getNextDate(date: Day, position?: Coordinates | null): Observable<TrainingDay> {
    return this.dayDetails({ date }, position).pipe(map((day) => completeDay(day, date)));
  }

  /** Reads the day that contains a session. If there is no such day, the result has `noData` and an empty `date`. */
  getSession(sessionId: Id, position?: Coordinates | null): Observable<TrainingDay> {
    return this.dayDetails({ sessionId }, position).pipe(map((day) => completeDay(day)));
  }

  weekWorkload(weekStartDate: string): Observable<WeekWorkload | undefined> {
    return this.ask<{ weeks?: WeekWorkload[] } | null>('weekworkload', { weekStartDate }).pipe(
      map((answer) => {
        const week = answer?.weeks?.[0];
        return week && workloadOf(week);
      }),
    );
  }

  /** Reads the workload of `count` weeks: first the week that begins on `startDate`, then the weeks before it. */
  multiWeekScores(startDate: Day, count: number): Observable<(WeekWorkload | undefined)[]> {
    const mondays = Array.from({ length: count }, (_, weeksBack) => addDays(startDate, -7 * weeksBack));
    return forkJoin(mondays.map((monday) => this.weekWorkload(writeDay(monday, 'MM/DD/YYYY'))));
  }

  // Changes. An `id` is that of the session or, for a whole day, that of its phase.

  move(fromDate: string, toDate: string, id: Id | undefined, scope: ScheduleScope): Observable<unknown> {
    return this.post('move', { fromDate, toDate, moveType: scope, ...scopedIds(id, scope) });
  }

  copy(fromDate: string, toDate: string, id: Id | undefined, scope: ScheduleScope): Observable<unknown> {
    return this.post('copy', { fromDate, toDate, copyType: scope, ...scopedIds(id, scope) });
  }

  restore(fromDate: string, id: Id | undefined, scope: ScheduleScope): Observable<unknown> {
    return this.post('restore', { fromDate, restoreType: scope, ...scopedIds(id, scope) });
  }

  /** Fails with the whole answer if the result of any item has an error code. */
  delete(items: ScheduleDeleteItem[]): Observable<unknown> {
    const body = this.api.envelope(items.map((item) => ({ ...item, athleteId: Number(this.memberId) })));
    return this.api
      .request<Partial<ServiceEnvelope<ScheduleDeleteResult[]>> | null>('DELETE', `${SCHEDULE}/delete`, body)
      .pipe(
        map((answer) => {
          const results = answer?.body?.response;
          if ([results].flat().some((result) => result?.errorCode)) throw answer;
          return results;
        }),
      );
  }

  add(date: string, input: NewSessionInput, phaseId?: Id): Observable<NewlyGenerated> {
    return this.post('add', athleteSession(monthFirst(date), input, phaseId));
  }

  addCoachBlankSession(plan: CoachSessionPlan): Observable<NewlyGenerated> {
    return this.post('add', coachBlankSession(plan));
  }

  /**
   * Changes a session. Coordinates are sent only if the patch has a `location` or `indoor`: a new title, for example,
   * must not change the session's position.
   */
  updateDayData(patch: SessionPatch, sessionId: Id, point?: MapPoint | null): Observable<unknown> {
    let place: Observable<Pick<SessionPatch, 'latitude' | 'longitude'>> = of({});
    if (point) place = of({ latitude: point.lat, longitude: point.lng });
    else if (asksForDevicePosition(patch)) place = this.geolocation.positionIfAllowed().pipe(map(coordinatesOrNull));
    const ids = { athleteId: this.memberId, sessionId };
    return place.pipe(
      switchMap((coordinates) => {
        const write = this.updateDayPartialData({ ...patch, ...ids, ...coordinates });
        // Ignore the device's position when checking whether the patch was stored: the back end discards it for a
        // session at home, for example.
        const sent = point ? { ...patch, ...coordinates } : patch;
        return this.unlessIn(sessionId, write, (now) => holdsPatch(now, sent));
      }),
    );
  }

  /**
   * Saves an edit that must be sent together with other fields of the session. `patchOf` gets the session as it is
   * stored now, and returns all these fields.
   */
  editSession(
    session: ScheduledSession,
    patchOf: (now: ScheduledSession) => SessionPatch,
    point?: MapPoint | null,
  ): Observable<unknown> {
    return this.inTurn(session, (now) => this.updateDayData(patchOf(now), session.sessionId, point));
  }

  /**
   * Waits until earlier changes to the session have ended, reads the session again, and passes it to `change`, which
   * sends the new change.
   */
  inTurn<Answer>(session: ScheduledSession, change: (now: ScheduledSession) => Observable<Answer>): Observable<Answer> {
    return this.afterOthers(session.sessionId, () => this.asOfNow(session).pipe(switchMap(change)));
  }

  /** Like `inTurn`, but doesn't read the session again. For a change that doesn't depend on what is stored. */
  afterOthers<Answer>(sessionId: Id, change: () => Observable<Answer>): Observable<Answer> {
    return this.queue.add(`session ${sessionId}`, change);
  }

  /**
   * Changes individual details of a session. The back end requires the session's time and completion in the same
   * request, so their stored values are sent too.
   */
  editDetails(session: ScheduledSession, details: SessionPatch): Observable<unknown> {
    return this.editSession(session, ({ sessionTime, actualTotal, wuCompletion, msCompletion }) => ({
      sessionTime,
      actualTotal,
      wuCompletion,
      msCompletion,
      ...details,
    }));
  }

  /**
   * Reads a session again. If the answer doesn't contain it, emits the given copy: the back end then decides whether to
   * accept the caller's change.
   */
  asOfNow(session: ScheduledSession): Observable<ScheduledSession> {
    return this.getSession(session.sessionId).pipe(
      map(({ sessions }) => sessions.find(({ sessionId }) => sameId(sessionId, session.sessionId)) ?? session),
    );
  }

  updateDayPartialData(body: PartialUpdateRequest): Observable<unknown> {
    return this.api.send('PATCH', `${SCHEDULE}/partialUpdate`, body);
  }

  coachScheduleUpdate(session: ScheduledSession): Observable<unknown> {
    const adjusted = this.session.actsAsAthlete() && { isCoachAdjusted: true };
    return this.api.sendEnvelope(`${SCHEDULE}/update`, { ...session, ...adjusted });
  }

  replaceAssessment(request: ReplaceWithAssessmentRequest): Observable<NewlyGenerated | undefined> {
    const path = `${SCHEDULE}/replace-session-with-assessment`;
    return this.api
      .request<ServiceEnvelope<NewlyGenerated>>('POST', path, this.api.envelope(request))
      .pipe(payloadIfAny());
  }

  /** Saves the athlete's note, which must be percent-encoded already. */
  updateNotes(notes: string, sessionId: Id): Observable<unknown> {
    const write = this.send('addmynotes', { sessionId, notes });
    return this.unlessIn(sessionId, write, ({ myNotes }) => (myNotes?.[1] ?? '') === notes);
  }

  updateCoachNotes(notes: string, sessionId: Id): Observable<unknown> {
    const body = { coachId: this.session.getCoachId(), sessionId, notes };
    return this.global.httpSend(`/athletesvcs/coach/sessions/${segments(sessionId)}/notes`, body);
  }

  updateWeatherData(sessionId: Id, overrides: WeatherOverrides): Observable<unknown> {
    const { overrideTemp, overrideHumidity, overrideElevation } = overrides;
    const body = { overrideTemp, overrideHumidity, overrideElevation };
    const write = this.api.sendEnvelope(`${ATHLETE}/files/re-process/session/${segments(sessionId)}`, body);
    const units = this.session.athlete();
    return this.unlessIn(sessionId, write, (now) => isSameWeather(weatherOf(now, units), body));
  }

  // Session videos, the choices for a new session, the weather, and the member's profile in the game

  getSessionVideos(sessionId: Id): Observable<WorkoutResource[]> {
    return this.api
      .postEnvelope<WorkoutResource[]>(`${SCHEDULE}/sessionvids`, { sessionId }, ONLY_READS)
      .pipe(listOrEmpty());
  }

  getSessionZonesForAdd(): Observable<SessionZoneOption[]> {
    return this.ask<SessionZoneOption[]>('sessionzonesforadd', { coachId: this.session.getCoachId() }).pipe(
      listOrEmpty(),
    );
  }

  getSessionStacks(primaryZoneId: Id, sessionType: string): Observable<SessionStackOption[]> {
    const body = { coachId: this.session.getCoachId(), primaryZoneId, sessionType };
    return this.ask<SessionStackOption[]>('sessionstacksforadd', body).pipe(listOrEmpty());
  }

  getWeather(
    assessmentDate: string,
    assessmentTime: string,
    lookupType: string,
    position?: Coordinates | null,
    sessionid?: Id,
  ): Observable<ClosestWeather> {
    const body = { assessmentDate, athleteId: this.memberId, lookupType, assessmentTime, sessionid };
    return this.api.post(
      `${ATHLETE}/weather/closestWeather`,
      this.api.envelope(body, coordinatesOrNull(position)),
      ONLY_READS,
    );
  }

  /** The answer is the bare record, without an envelope. */
  getFitProfile(athleteId: Id): Observable<FitProfile> {
    return this.api.confirmed('GET', `${ATHLETE}/fit-profile/${segments(athleteId)}`);
  }

  updateFitUserName(athleteId: Id, userName: string): Observable<unknown> {
    const path = `${ATHLETE}/fit-profile/${segments(athleteId, userName)}`;
    const look = this.getFitProfile(athleteId).pipe(map((now) => now.userName === userName || undefined));
    return unlessStored<unknown>(this.api.send('PUT', path, this.api.envelope(undefined)), look);
  }

  private unlessIn(sessionId: Id, write: Observable<unknown>, hasChange: (now: ScheduledSession) => boolean) {
    const isChanged = (now: ScheduledSession) => sameId(now.sessionId, sessionId) && hasChange(now);
    const look = this.getSession(sessionId).pipe(map(({ sessions }) => sessions.some(isChanged) || undefined));
    return unlessStored(write, look);
  }

  private dayDetails(which: { date: Day } | { sessionId: Id }, position?: Coordinates | null) {
    const query = { ...which, ...coordinatesOrNull(position) };
    return this.api.read<Partial<TrainingDay> | null>(`${SCHEDULE}/dayDetails`, { query });
  }
}
