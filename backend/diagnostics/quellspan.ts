import { addDays } from '#core/time/days';
import type { QuellspanProfile, QuellspanRatings, RatingKey } from '#diagnostics/quellspan/quellspan.records';
import { HIGHEST_RATING, NO_COACH_VALUE, overallOf, RATING_GROUPS, RATING_KEYS } from '#diagnostics/quellspan/ratings';
import { coachesAthlete } from '../account/members.ts';
import { refuse } from '../kit/answers.ts';
import type { Caller } from '../kit/caller.ts';
import type { Context } from '../kit/context.ts';
import { type Fields, fieldsOf, rangeIn } from '../kit/fields.ts';
import type { Store, Table } from '../kit/store.ts';
import { sum } from '../kit/sum.ts';
import { type Sport, SPORTS, type Zone } from '../prescriptions/zones.ts';
import { actualByZone } from './amounts.ts';
import { sessionsOf, type Week, weeksFrom } from './weeks.ts';

const WEEKS_RATED = 12;
const WEEKS_PER_MONTH = 4;

/**
 * How each rating is calculated: from the athlete's highest stress in `zone` during one session, week or month. The
 * numbers for the sports are the stress that earns the best rating, 10.
 */
const SCALES: Record<RatingKey, { zone: Zone; span: 'session' | 'week' | 'month' } & Record<Sport, number>> = {
  aspw: { zone: 2, span: 'week', swim: 70, bike: 260, run: 240 },
  aspm: { zone: 2, span: 'month', swim: 240, bike: 900, run: 820 },
  tsps: { zone: 4, span: 'session', swim: 45, bike: 85, run: 80 },
  tspw: { zone: 4, span: 'week', swim: 60, bike: 110, run: 100 },
  tspm: { zone: 4, span: 'month', swim: 170, bike: 300, run: 270 },
  msps: { zone: 5, span: 'session', swim: 30, bike: 55, run: 60 },
  mspm: { zone: 5, span: 'month', swim: 80, bike: 140, run: 150 },
  nsps: { zone: 6, span: 'session', swim: 12, bike: 20, run: 20 },
  nspm: { zone: 6, span: 'month', swim: 35, bike: 55, run: 55 },
};

type CoachValues = Partial<Record<RatingKey, number>>;

/**
 * The ratings that a coach has entered. All other ratings are calculated from the athlete's sessions, and not stored.
 */
const coachRatings: Table<{ athleteId: number; bySport: Partial<Record<Sport, CoachValues>> }> = {
  name: 'coach-ratings',
  id: ({ athleteId }) => athleteId,
};

function ratingOf(weeks: Week[], sport: Sport, key: RatingKey): number {
  const scale = SCALES[key];
  const byWeek = weeks.map((week) =>
    sessionsOf(week, sport).map((one) => actualByZone(one, 'stress')[scale.zone - 1]!),
  );
  const amounts = {
    session: byWeek.flat(),
    week: byWeek.map(sum),
    month: byWeek.map((_, index) => sum(byWeek.slice(index, index + WEEKS_PER_MONTH).flat())),
  };
  const share = Math.max(0, ...amounts[scale.span]) / scale[sport];
  return Math.round(Math.min(share, 1) * HIGHEST_RATING);
}

function ratingsOf(weeks: Week[], sport: Sport, ofCoach: CoachValues = {}): QuellspanRatings {
  const fields = RATING_KEYS.flatMap((key) => [
    [key, ratingOf(weeks, sport, key)],
    [`${key}Coach`, String(ofCoach[key] ?? NO_COACH_VALUE)],
  ]);
  const ratings = { sessionType: sport, ...Object.fromEntries(fields) } as QuellspanRatings;
  return {
    ...ratings,
    ...Object.fromEntries(RATING_GROUPS.map((group) => [group.overall, overallOf(ratings, group)])),
  };
}

export function quellspanOf({ store, today }: Context, athleteId: number): QuellspanProfile {
  const weeks = weeksFrom(store, athleteId, addDays(today(athleteId), -7 * (WEEKS_RATED - 1)), WEEKS_RATED);
  const ofCoach = store.get(coachRatings, athleteId)?.bySport;
  const of = (sport: Sport) => ratingsOf(weeks, sport, ofCoach?.[sport]);
  return { swimQvx: of('swim'), bikeQvx: of('bike'), runQvx: of('run') };
}

function coachValuesIn(fields: Fields): CoachValues {
  const values = RATING_KEYS.map((key) => [key, rangeIn(fields, `${key}Coach`, -1, HIGHEST_RATING)] as const);
  if (values.some(([, value]) => !Number.isInteger(value))) refuse('A rating must be a whole number.');
  return Object.fromEntries(values.filter(([, value]) => value >= 0));
}

export function saveCoachRatings(store: Store, { id, actingCoachId }: Caller, body: Fields): void {
  if (!actingCoachId || !coachesAthlete(store, actingCoachId, id)) {
    refuse("Only the athlete's coach can change these ratings.", 403);
  }
  const bySport = Object.fromEntries(SPORTS.map((sport) => [sport, coachValuesIn(fieldsOf(body[`${sport}Qvx`]))]));
  store.put(coachRatings, { athleteId: id, bySport });
}
