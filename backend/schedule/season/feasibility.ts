import type { LanguageCode } from '#core/profile/profile.records';
import { daysBetween, mondayOf, weekdayOf } from '#core/time/days';
import type { RacePriorityErrors, RacePriorityFeasibility, RacePriorityKey } from '#schedule/add-race.records';
import { RaceDistanceTable } from '#schedule/race-distances';
import { athleteOf } from '../../account/members.ts';
import { firstDayUnfinished } from '../../kit/all-zones.ts';
import { refuse } from '../../kit/answers.ts';
import type { Context } from '../../kit/context.ts';
import { choicesIn } from './choices.ts';
import { distanceOf, hasMarathonLeg } from './distances.ts';
import { FEASIBILITY_TEXTS } from './feasibility-texts.ts';
import { formsOf } from './growth.ts';
import { phaseOn } from './phases.ts';
import { PRIORITIES, type Race, races } from './races.ts';
import { phasesIn, seasons } from './seasons.ts';
import { longRunTowards } from './week-plan.ts';

type Candidate = Pick<Race, 'athleteId' | 'day' | 'distanceId' | 'legs'>;

const WEEKS_BETWEEN_A_RACES = 4;
const WEEKS_TO_A_MARATHON = 8;
/**
 * At short notice, a marathon can only be an A race if the athlete can already run this share of the long run that a
 * full build-up would have this week.
 */
const NEAR_ENOUGH = 0.85;

/**
 * Whether the athlete's long runs already suffice for a race that is near, such as a deleted one that is added again.
 */
function hasLongRunsFor({ store, today }: Context, race: Candidate): boolean {
  const [athlete, season] = [athleteOf(store, race.athleteId), store.get(seasons, race.athleteId)];
  const present = today(athlete.id);
  const phase = season && phaseOn(phasesIn(store, season), present);
  if (!phase) return false;
  const monday = mondayOf(present);
  const wanted = longRunTowards(race, monday, choicesIn(athlete, phase, season.choices[phase.id]));
  return formsOf(store, athlete, season, present)(monday).run.most >= NEAR_ENOUGH * wanted;
}

function reasonsAgainst(
  context: Context,
  priority: Race['priority'],
  race: Candidate,
  others: Race[],
  language: LanguageCode,
): RacePriorityErrors {
  const texts = FEASIBILITY_TEXTS[language];
  const distance = distanceOf(race.distanceId);
  const allowed = RaceDistanceTable.find(({ racePriority }) => racePriority === priority)!.raceDistances;
  const inSameWeek = others.find(({ day }) => mondayOf(day) === mondayOf(race.day));
  const nearA = others.find(
    (other) => other.priority === 'A' && Math.abs(daysBetween(other.day, race.day)) <= 7 * WEEKS_BETWEEN_A_RACES,
  );

  const reasons: RacePriorityErrors = {};
  if (inSameWeek) reasons['RACE_IN_SAME_WEEK'] = texts.sameWeek(inSameWeek.name);
  if (distance.isStandard && !allowed.some(({ catId }) => Number(catId) === distance.id)) {
    reasons['DISTANCE_NOT_ALLOWED'] = texts.distance(distance.name, priority);
  }
  if (priority === 'B' && weekdayOf(race.day) === 0) reasons['B_RACE_ON_MONDAY'] = texts.monday;
  if (priority === 'A' && nearA) {
    reasons['A_RACE_TOO_CLOSE'] = texts.nearA(WEEKS_BETWEEN_A_RACES, nearA.name);
  }
  const isSoon = daysBetween(context.today(race.athleteId), race.day) < 7 * WEEKS_TO_A_MARATHON;
  if (priority === 'A' && hasMarathonLeg(race.legs) && isSoon && !hasLongRunsFor(context, race)) {
    reasons['LONG_SESS_FEASIBILITY_RUN'] = texts.longRuns(WEEKS_TO_A_MARATHON);
  }
  return reasons;
}

/** Returns which priorities a new race can't have, and why. For a race that is only simulated, only the day matters. */
export function feasibilityOf(
  context: Context,
  race: Candidate,
  language: LanguageCode = 'en',
): RacePriorityFeasibility {
  const { store } = context;
  const today = context.today(race.athleteId);
  const inTwoYears = `${Number(today.slice(0, 4)) + 2}${today.slice(4)}`;
  if (race.day < firstDayUnfinished(context) || race.day > inTwoYears)
    return { generalError: FEASIBILITY_TEXTS[language].notAhead };

  const others = store.ownedBy(races, race.athleteId);
  const feasibility: RacePriorityFeasibility = {};
  for (const priority of PRIORITIES) {
    const reasons = reasonsAgainst(context, priority, race, others, language);
    if (Object.keys(reasons).length > 0) feasibility[`addRaceErrorPriority${priority}`] = reasons;
  }
  return feasibility;
}

export function requireFeasible(context: Context, race: Candidate, priority: RacePriorityKey): void {
  const feasibility = feasibilityOf(context, race);
  const reasons = Object.values(feasibility[`addRaceErrorPriority${priority}`] ?? {}).join(' ');
  if (feasibility.generalError || reasons) refuse(feasibility.generalError ?? reasons);
}
