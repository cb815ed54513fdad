import { addDays, type Day, mondayOf } from '#core/time/days';
import { stampOf } from '#diagnostics/stress/stamps';
import type {
  Side,
  StressMeasure,
  TavrinWeek,
  TrainingStressSeries,
  TrainingStressWeek,
} from '#diagnostics/stress/stress.records';
import type { Store } from '../kit/store.ts';
import { sum } from '../kit/sum.ts';
import { type Sport, SPORTS, ZONES } from '../prescriptions/zones.ts';
import type { Session } from '../schedule/sessions.ts';
import { weekScoreOf } from '../schedule/workload.ts';
import { actualByZone, plannedByZone } from './amounts.ts';
import { effortsBetween } from './efforts.ts';

export interface Week {
  monday: Day;
  sessions: Session[];
}

/** Returns `count` weeks, beginning with the one that contains `from`. */
export function weeksFrom(store: Store, athleteId: number, from: Day, count: number): Week[] {
  return Array.from({ length: count }, (_, index) => {
    const monday = addDays(mondayOf(from), 7 * index);
    return { monday, sessions: effortsBetween(store, athleteId, monday, addDays(monday, 6)) };
  });
}

export const sessionsOf = ({ sessions }: Week, sport: Sport): Session[] =>
  sessions.filter((session) => session.type === sport);

function stressWeekOf(week: Week, sport: Sport, measure: StressMeasure): TrainingStressWeek {
  const longestFirst = sessionsOf(week, sport).sort((one, other) => other.plannedSeconds - one.plannedSeconds);
  const hasLongSession = !!longestFirst[0]?.plannedSeconds;

  function fieldsOf(side: Side, amountsOf: typeof plannedByZone) {
    const amounts = longestFirst.map((session) => amountsOf(session, measure));
    return {
      [`total${side}`]: sum(amounts.flat()),
      [`longSession${side}`]: hasLongSession ? sum(amounts[0]!) : 0,
      ...Object.fromEntries(ZONES.map((zone) => [`z${zone}${side}`, sum(amounts.map((zones) => zones[zone - 1]!))])),
    };
  }

  return {
    startDateOfWeek: stampOf(week.monday),
    ...fieldsOf('Planned', plannedByZone),
    ...fieldsOf('Actual', actualByZone),
  };
}

export function trainingStressOf(weeks: Week[], measure: StressMeasure): TrainingStressSeries[] {
  return SPORTS.map((sport) => ({
    discipline: sport,
    trainingSessionStress: weeks.map((week) => stressWeekOf(week, sport, measure)),
  }));
}

export function tavrinWeekOf(week: Week, missedBefore: Day): TavrinWeek {
  const scoreOf = (sessions: Session[]) => weekScoreOf(sessions, missedBefore) ?? null;
  return {
    startDateOfWeek: stampOf(week.monday),
    tavrinScores: {
      ...Object.fromEntries(SPORTS.map((sport) => [sport, scoreOf(sessionsOf(week, sport))])),
      composite: scoreOf(week.sessions),
    },
  };
}
