import { mondayOf, readDay, sundayOf } from '#core/time/days';
import type {
  ClosestWeather,
  MultiWeekSchedule,
  SessionStackOption,
  SessionZoneOption,
  WorkoutResource,
} from '#schedule/schedule.records';
import { athleteOf } from '../account/members.ts';
import { refuse, success } from '../kit/answers.ts';
import type { Context } from '../kit/context.ts';
import { dayIn, numberIn, optional, textIn } from '../kit/fields.ts';
import type { Router } from '../kit/router.ts';
import { resourcesFor } from '../prescriptions/resources.ts';
import { STACKS } from '../prescriptions/stacks.ts';
import { ZONE_NAMES, ZONES } from '../prescriptions/zones.ts';
import { mondaysBetween, weeksBetween } from './season/phases.ts';
import { keepPlanned } from './season/planner.ts';
import { dayToWire, weekToWire } from './days-wire.ts';
import { ATHLETE, namedSession, positionIn, SCHEDULE } from './requests.ts';
import { weatherToWire } from './session-wire.ts';
import { sessionOf, shownSessionsBetween, textsOf } from './sessions.ts';
import { outdoorWeather } from '../places/weather.ts';
import { workloadOf } from './workload.ts';

const MOST_WEEKS = 110;

export function readingRoutes(router: Router, context: Context): void {
  const { store, today } = context;

  router.athlete('GET', `${SCHEDULE}/dayDetails`, ({ caller, query }) => {
    const athlete = athleteOf(store, caller.id);
    const sessionId = optional(numberIn, query, 'sessionId');
    const day = sessionId === undefined ? dayIn(query, 'date') : sessionOf(store, athlete.id, sessionId).day;
    const answer = dayToWire(store, athlete, keepPlanned(context, athlete), day);
    const hasSchedule = answer.phaseId || answer.sessions.length > 0 || answer.unlinkedFiles.length > 0;
    return success(hasSchedule ? answer : { sessions: [], unlinkedFiles: [] });
  });

  router.athlete('GET', `${SCHEDULE}/multi-week-schedule`, ({ caller, query }) => {
    const athlete = athleteOf(store, caller.id);
    const [from, to] = [dayIn(query, 'fromDate'), dayIn(query, 'toDate')];
    if (to < from || weeksBetween(from, to) >= MOST_WEEKS) refuse(`Please ask for 1 to ${MOST_WEEKS} weeks.`);
    const phases = keepPlanned(context, athlete);
    const weeks = mondaysBetween(from, to).map((monday) => weekToWire(store, athlete, phases, monday));
    return success<MultiWeekSchedule>({ weeks });
  });

  router.athlete('POST', `${SCHEDULE}/weekworkload`, ({ caller, body }) => {
    const athlete = athleteOf(store, caller.id);
    keepPlanned(context, athlete);
    const monday = mondayOf(dayIn(body, 'weekStartDate'));
    const week = shownSessionsBetween(store, athlete, monday, sundayOf(monday));
    return success({ weeks: [workloadOf(monday, week, today(athlete.id))] });
  });

  router.athlete('POST', `${SCHEDULE}/sessionvids`, (call) =>
    success<WorkoutResource[]>(resourcesFor(textsOf(namedSession(store, call)))),
  );

  router.athlete(
    'GET',
    `${ATHLETE}/trainingsession_inference/:sessionId`,
    (call) => namedSession(store, call).interference ?? [0],
  );

  router.member('POST', `${SCHEDULE}/sessionzonesforadd`, () =>
    success<SessionZoneOption[]>(ZONES.map((zoneId) => ({ zoneId, zoneLabel: ZONE_NAMES[zoneId] }))),
  );

  router.member('POST', `${SCHEDULE}/sessionstacksforadd`, ({ body }) => {
    const wantedZone = numberIn(body, 'primaryZoneId');
    const type = textIn(body, 'sessionType').toLowerCase();
    const stacks = STACKS.filter(({ zone, discipline }) => zone === wantedZone && discipline === type);
    return success<SessionStackOption[]>(stacks.map(({ id, name }) => ({ lookupName: id, name })));
  });

  router.athlete('POST', `${ATHLETE}/weather/closestWeather`, ({ caller, header, body }) => {
    const athlete = athleteOf(store, caller.id);
    const day = readDay(body['assessmentDate']) ?? today(athlete.id);
    const at = (hour: number) => outdoorWeather(athlete, day, hour * 60, positionIn(header));
    const hourlyList = Array.from({ length: 24 }, (_, hour) => {
      const weather = at(hour);
      const { humidity, tempC, tempF } = weatherToWire(weather);
      const { windSpeedMps, pressure } = weather;
      return { hourOfDay: `${hour}00`, humidity, tempC, tempF, windSpeedMps, pressure };
    });
    return success<ClosestWeather>({ ...weatherToWire(at(hourOf(body['assessmentTime']))), hourlyList });
  });
}

/** Reads the hour from "06:30PM", "18:30" or "1830". Returns 12 for anything else. */
function hourOf(time: unknown): number {
  const [, hour = '12', half] = /^(\d{1,2}):?\d\d(?::\d\d)? ?(?:([AP])M)?$/i.exec(String(time)) ?? [];
  return half ? (Number(hour) % 12) + (half.toUpperCase() === 'P' ? 12 : 0) : Number(hour);
}
