import { addDays, type Day, daysBetween, weekdayOf } from '#core/time/days';
import { bikeToRunFactors } from '../../account/bike-to-run.ts';
import type { Athlete } from '../../account/members.ts';
import { sum } from '../../kit/sum.ts';
import { WEEKDAYS } from '../../kit/weekdays.ts';
import { usualSeconds } from '../../prescriptions/prescribe.ts';
import type { Choices } from './choices.ts';
import { hasMarathonLeg } from './distances.ts';
import { LATEST_START, layPattern, type Slot } from './pattern.ts';
import { DEVELOPMENT_WEEKS, type Phase, PREPARATION_WEEKS, weeksBetween } from './phases.ts';
import type { Race } from './races.ts';
import { LEG_STRENGTH, LONG_RIDE, RUN_OFF_THE_BIKE } from './slots.ts';

export interface PlannedSession extends Slot {
  day: Day;
  stackId: string;
  level: number;
  seconds: number;
}

/** With the run off the bike, which belongs to the long ride. */
export const isLong = ({ kind }: Slot): boolean => kind.usualDay.startsWith('long');

const [SHORTER, LONGER] = [0.8, 1.2];

/** A low or high volume sets the length of the sessions too. */
function lengthFor({ discipline }: Slot, { volume }: Choices): number {
  if (discipline === 'strength') return 1;
  const { preference } = volume[discipline];
  if (preference === 'low') return SHORTER;
  return preference === 'high' ? LONGER : 1;
}

/** The longest races need longer long sessions than the usual ones. */
function stretchFor(stackId: string, { race }: Phase): number {
  const legs = race?.legs ?? [];
  const ridden = sum(legs.map(({ sport, meters }) => (sport === 'bike' ? meters : 0)));
  if (stackId === 'R.Long' && hasMarathonLeg(legs)) return ridden ? 1.35 : 1.6;
  return stackId === 'B.Long' && ridden >= 160_000 ? 1.4 : 1;
}

const weeksToRaceFrom = (monday: Day, { race }: Phase): number => (race ? weeksBetween(monday, race.day) : Infinity);

/**
 * The week of the build-up. That goes on when a change of races begins another phase, so a race that is added late finds
 * the athlete where the training has come to.
 */
function stepOf(monday: Day, phase: Phase): number {
  const trained = weeksBetween(phase.trainingSince, monday);
  if (!phase.race) return trained % DEVELOPMENT_WEEKS;
  return Math.min(trained, PREPARATION_WEEKS - 1 - weeksToRaceFrom(monday, phase));
}

/** Three weeks build on each other and the fourth is easier, as are the weeks before a race. */
function loadOf(phase: Phase, monday: Day, hasRace: boolean): { level: number; volume: number } {
  const step = stepOf(monday, phase);
  const weeksToRace = weeksToRaceFrom(monday, phase);
  const level = (phase.race ? 3 : 2) + Math.floor(step / 2);
  if (weeksToRace === 0) return { level: 1, volume: 0.7 };
  const isEasier = step % 4 === 3 || weeksToRace === 1 || hasRace;
  return isEasier ? { level: Math.max(1, level - 2), volume: 0.8 } : { level, volume: 1 };
}

function isDue({ kind }: Slot, phase: Phase, monday: Day, { volume }: Choices): boolean {
  // Sore legs would last until the start.
  if (kind === LEG_STRENGTH) return weeksToRaceFrom(monday, phase) > 0;
  // The standard volume is three or four runs, and the fourth comes with a race.
  return kind !== RUN_OFF_THE_BIKE || !!phase.race || volume.run.preference !== 'standard';
}

/** Each point of the factor moves a hundredth of the week's riding and running: above zero to the run. */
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

/** A session waits for the one before it, unless the athlete has set its time. */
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

/** The day of an A or B race, the day before and the day after hold no training, and neither does the day off. */
export function isFree(day: Day, { dayOff }: Choices, races: Race[]): boolean {
  const isNear = (race: Race) => race.priority !== 'C' && Math.abs(daysBetween(race.day, day)) <= 1;
  return WEEKDAYS[weekdayOf(day)] !== dayOff && !races.some(isNear);
}

/**
 * The sessions of one week, in order. An A or B race eases its week. A C race changes nothing.
 */
export function planWeek(
  athlete: Athlete,
  monday: Day,
  phase: Phase,
  choices: Choices,
  races: Race[],
): PlannedSession[] {
  if (phase.type === 'gap') return [];
  const hasRace = races.some(({ priority, day }) => priority !== 'C' && weeksBetween(monday, day) === 0);
  const { level, volume } = loadOf(phase, monday, hasRace);

  const planned = layPattern(choices)
    .filter((slot) => isDue(slot, phase, monday, choices))
    .map((slot) => {
      const stacks = (phase.race && slot.kind.raceStacks) ?? slot.kind.stacks;
      const stackId = stacks[(stepOf(monday, phase) % 4) % stacks.length]!;
      const length = volume * lengthFor(slot, choices) * stretchFor(stackId, phase);
      const day = addDays(monday, WEEKDAYS.indexOf(slot.weekday));
      return { ...slot, day, stackId, level, seconds: usualSeconds(stackId, level, length) };
    });
  return inTurn(balanced(planned, athlete, choices).filter(({ day }) => isFree(day, choices, races)));
}
