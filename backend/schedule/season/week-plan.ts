import { addDays, type Day, daysBetween, mondayOf } from '#core/time/days';
import { bikeToRunFactors } from '../../account/bike-to-run.ts';
import type { Athlete } from '../../account/members.ts';
import { sum } from '../../kit/sum.ts';
import { WEEKDAYS } from '../../kit/weekdays.ts';
import { usualSeconds } from '../../prescriptions/prescribe.ts';
import type { Choices } from './choices.ts';
import { hasMarathonLeg, isExhausting } from './distances.ts';
import type { Form, Forms } from './growth.ts';
import { LATEST_START, layPattern, type Slot } from './pattern.ts';
import { addWeeks, DEVELOPMENT_WEEKS, type Phase, PREPARATION_WEEKS, weeksBetween } from './phases.ts';
import type { Race } from './races.ts';
import { LEG_STRENGTH, LONG_RIDE, RUN_OFF_THE_BIKE } from './slots.ts';

export interface PlannedSession extends Slot {
  day: Day;
  stackId: string;
  level: number;
  seconds: number;
}

const [SHORTER, LONGER] = [0.8, 1.2];

/** Returns the factor for the length of a discipline's sessions. A low volume makes them shorter, a high one longer. */
function lengthFor(discipline: Slot['discipline'], { volume }: Choices): number {
  if (discipline === 'strength') return 1;
  const { preference } = volume[discipline];
  if (preference === 'low') return SHORTER;
  return preference === 'high' ? LONGER : 1;
}

/** The factor for the length of long rides: that of the first row whose `meters` the race's bike distance reaches. */
const LONG_RIDES = [
  { meters: 160_000, share: 1.4 },
  { meters: 80_000, share: 1 },
  { meters: 30_000, share: 0.75 },
  { meters: 0, share: 0.6 },
];

/** Returns the factor for the length of a long ride or run, which depends on the race. For other sessions it is 1. */
function stretchFor(stackId: string, race?: Pick<Race, 'legs'>): number {
  if (!race) return 1;
  const ridden = sum(race.legs.map(({ sport, meters }) => (sport === 'bike' ? meters : 0)));
  if (stackId === 'R.Long' && hasMarathonLeg(race.legs)) return ridden ? 1.35 : 1.6;
  return stackId === 'B.Long' ? LONG_RIDES.find(({ meters }) => ridden >= meters)!.share : 1;
}

/**
 * Returns the number of a week in the build-up, counted from 0. The count continues if a change to the races starts
 * another phase, so that a race added late fits the athlete's present training.
 */
function stepOf(monday: Day, phase: Phase): number {
  const trained = weeksBetween(phase.trainingSince, monday);
  if (!phase.race) return trained % DEVELOPMENT_WEEKS;
  return Math.min(trained, PREPARATION_WEEKS - 1 - weeksBetween(monday, phase.race.day));
}

const levelAt = (step: number, race?: object): number => (race ? 3 : 2) + Math.floor(step / 2);

/** Returns how many seconds a week's long run takes in the full build-up to a race. */
export function longRunTowards(race: Pick<Race, 'day' | 'legs'>, monday: Day, choices: Choices): number {
  const level = levelAt(PREPARATION_WEEKS - 1 - weeksBetween(monday, race.day), race);
  return usualSeconds('R.Long', level, lengthFor('run', choices) * stretchFor('R.Long', race));
}

/** Whether a day is at most `daysBefore` days before an A or B race, or at most `daysAfter` days after one. */
function isNearRace(day: Day, races: Race[], daysBefore: number, daysAfter: number): boolean {
  return races.some((race) => {
    const daysLeft = daysBetween(day, race.day);
    return race.priority !== 'C' && daysLeft <= daysBefore && -daysLeft <= daysAfter;
  });
}

/** Returns the races from which an athlete needs more than a few days to recover. */
const exhaustingOf = (races: Race[]): Race[] => races.filter(({ legs }) => isExhausting(legs));

/** The kinds of workout that replace all others in the week after an exhausting race. */
const RECOVERY_STACKS = { swim: 'S.Recovery', bike: 'B.Recovery', run: 'R.Recovery', strength: 'T.Core' };
const isRecovering = (day: Day, races: Race[]): boolean => isNearRace(day, exhaustingOf(races), 0, 7);

const daysToMainRaceFrom = (day: Day, { race }: Phase): number => (race ? daysBetween(day, race.day) : Infinity);

/**
 * Returns the level and volume for a day. Three weeks build on each other and the fourth is easier, as are the days
 * around a race and the first week after a break. Missed weeks don't raise the level.
 */
function loadOn(day: Day, phase: Phase, races: Race[], { missed }: Form): { level: number; volume: number } {
  const monday = mondayOf(day);
  const step = stepOf(monday, phase);
  const missedOnTheWay = missed.filter((week) => week >= addWeeks(monday, -step)).length;
  const daysToMainRace = daysToMainRaceFrom(day, phase);
  const level = levelAt(step - missedOnTheWay, phase.race);
  if (daysToMainRace < 7 || isNearRace(day, exhaustingOf(races), 6, 0)) return { level: 1, volume: 0.7 };
  // The week off after an A race doesn't end a break.
  const isBack = missed.includes(addWeeks(monday, monday === phase.trainingSince ? -2 : -1));
  const isEasier = isBack || step % 4 === 3 || daysToMainRace < 14 || isNearRace(day, races, 6, 3);
  return isEasier ? { level: Math.max(1, level - 2), volume: 0.8 } : { level, volume: 1 };
}

function isDue({ kind, day }: Slot & { day: Day }, phase: Phase, { volume }: Choices, races: Race[]): boolean {
  if (isNearRace(day, races, 1, 1)) return false;
  // This includes the run off the bike, which follows the long ride.
  const isLong = kind.usualDay.startsWith('long');
  if (isLong && (isNearRace(day, races, 4, 2) || daysToMainRaceFrom(day, phase) < 0)) return false;
  // Leg strength just before a race would leave the legs sore at the start.
  if (kind === LEG_STRENGTH) return daysToMainRaceFrom(day, phase) >= 7 && !isNearRace(day, exhaustingOf(races), 6, 7);
  if (kind === RUN_OFF_THE_BIKE && isRecovering(day, races)) return false;
  // The standard volume is three or four runs: the run off the bike is only planned before an A race.
  return kind !== RUN_OFF_THE_BIKE || !!phase.race || volume.run.preference !== 'standard';
}

/**
 * Shifts time between the week's rides and runs, according to the athlete's bike-to-run factor. Each point shifts 1 %
 * of their total time; a positive value favours the run.
 */
function balanced(week: PlannedSession[], { profile }: Athlete, { k2v, volume }: Choices): PlannedSession[] {
  const secondsOf = (wanted: string) =>
    sum(week.map(({ discipline, seconds }) => (discipline === wanted ? seconds : 0)));
  const [bike, run] = [secondsOf('bike'), secondsOf('run')];
  if (!k2v || !bike || volume.bike.preference === 'low' || volume.run.preference === 'low') return week;
  const moved = ((bike + run) * bikeToRunFactors(profile).bikeToRunFactorOverall) / 100;
  const shares: Record<string, number> = { bike: 1 - moved / bike, run: 1 + moved / run };
  return week.map((session) => ({
    ...session,
    seconds: 60 * Math.round((session.seconds / 60) * (shares[session.discipline] ?? 1)),
  }));
}

const CHANGING_MINUTES = 5;

/** Starts each session after the previous one of its day, unless the athlete has set its time. */
function inTurn(week: PlannedSession[]): PlannedSession[] {
  const ride = week.find(({ kind }) => kind === LONG_RIDE);
  const sessions = week
    .map((session) => {
      const followsRide = ride && session.kind === RUN_OFF_THE_BIKE && !session.isOwnTime;
      return { ...session, startMinute: followsRide ? ride.startMinute + 1 : session.startMinute };
    })
    .sort((a, b) => a.day.localeCompare(b.day) || a.startMinute - b.startMinute);

  sessions.forEach((session, index) => {
    const before = sessions[index - 1];
    if (before?.day !== session.day || session.isOwnTime) return;
    const ready = before.startMinute + before.seconds / 60 + CHANGING_MINUTES;
    session.startMinute = Math.min(Math.max(session.startMinute, ready), Math.max(LATEST_START, before.startMinute));
  });
  return sessions;
}

/** Plans the sessions of one week, in order. The days around an A or B race are easier. A C race changes nothing. */
export function planWeek(
  athlete: Athlete,
  monday: Day,
  phase: Phase,
  choices: Choices,
  races: Race[],
  forms: Forms,
): PlannedSession[] {
  if (phase.type === 'gap') return [];
  const planned = layPattern(choices)
    .map((slot) => ({ ...slot, day: addDays(monday, WEEKDAYS.indexOf(slot.weekday)) }))
    .filter((slot) => isDue(slot, phase, choices, races))
    .map((slot) => {
      const { level, volume } = loadOn(slot.day, phase, races, forms[slot.discipline]);
      const stacks = (phase.race && slot.kind.raceStacks) ?? slot.kind.stacks;
      const usualStackId = stacks[(stepOf(monday, phase) % 4) % stacks.length]!;
      const stackId = isRecovering(slot.day, races) ? RECOVERY_STACKS[slot.discipline] : usualStackId;
      const length = volume * lengthFor(slot.discipline, choices) * stretchFor(stackId, phase.race);
      return { ...slot, stackId, level, seconds: usualSeconds(stackId, level, length) };
    });
  const week = balanced(planned, athlete, choices).map((session) => {
    const form = forms[session.discipline];
    const { volume } = loadOn(session.day, phase, races, form);
    return { ...session, seconds: Math.min(session.seconds, form.most * volume) };
  });
  return inTurn(week);
}
