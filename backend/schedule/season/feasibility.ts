import type { LanguageCode } from '#core/profile/profile.records';
import { type Day, daysBetween, mondayOf, weekdayOf } from '#core/time/days';
import type { RacePriorityErrors, RacePriorityFeasibility, RacePriorityKey } from '#schedule/add-race.records';
import { RaceDistanceTable } from '#schedule/race-distances';
import { firstDayUnfinished } from '../../kit/all-zones.ts';
import { refuse } from '../../kit/answers.ts';
import type { Context } from '../../kit/context.ts';
import { distanceOf, hasMarathonLeg } from './distances.ts';
import { FEASIBILITY_TEXTS } from './feasibility-texts.ts';
import { PRIORITIES, type Race, races } from './races.ts';

type Candidate = Pick<Race, 'athleteId' | 'day' | 'distanceId' | 'legs'>;

const WEEKS_BETWEEN_A_RACES = 4;
const WEEKS_TO_A_MARATHON = 8;

function reasonsAgainst(
  priority: Race['priority'],
  race: Candidate,
  others: Race[],
  today: Day,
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
  if (priority === 'A' && hasMarathonLeg(race.legs) && daysBetween(today, race.day) < 7 * WEEKS_TO_A_MARATHON) {
    reasons['LONG_SESS_FEASIBILITY_RUN'] = texts.longRuns(WEEKS_TO_A_MARATHON);
  }
  return reasons;
}

/** Which priorities a new race cannot have, and why. Nothing but its day speaks against simulating it. */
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
    const reasons = reasonsAgainst(priority, race, others, today, language);
    if (Object.keys(reasons).length > 0) feasibility[`addRaceErrorPriority${priority}`] = reasons;
  }
  return feasibility;
}

export function requireFeasible(context: Context, race: Candidate, priority: RacePriorityKey): void {
  const feasibility = feasibilityOf(context, race);
  const reasons = Object.values(feasibility[`addRaceErrorPriority${priority}`] ?? {}).join(' ');
  if (feasibility.generalError || reasons) refuse(feasibility.generalError ?? reasons);
}
