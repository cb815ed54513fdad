import { addDays, type Day, daysBetween } from '#core/time/days';
import { usualSeconds } from '../../prescriptions/prescribe.ts';
import { stackById } from '../../prescriptions/stacks.ts';
import { type Phase, weeksBetween } from './phases.ts';
import { distanceOf, type Race } from './races.ts';
import type { TrainingPreferences } from './seasons.ts';

export const WEEKDAYS = ['mon', 'tue', 'wed', 'thu', 'fri', 'sat', 'sun'] as const;

/** A place in every week. Its stacks take turns from week to week. */
interface Slot {
  name: string;
  weekday: string;
  hour: number;
  stacks: string[];
}

export interface PlannedSession {
  slot: string;
  day: Day;
  startMinute: number;
  stackId: string;
  level: number;
  seconds: number;
}

const slot = (name: string, weekday: string, hour: number, ...stacks: string[]): Slot => ({
  name,
  weekday,
  hour,
  stacks,
});

function slotsFor(preferences: TrainingPreferences, isPreparation: boolean): Slot[] {
  const { phaseTrainingPreferences: sports, bikeLongSessionDay, runLongSessionDay, dayOff } = preferences;
  const easyRunDay = runLongSessionDay === 'wed' ? 'sun' : 'thu';
  const slots = [
    slot('run quality', 'tue', 6.5, 'R.Threshold', 'R.Tempo', isPreparation ? 'R.Intervals' : 'R.Hills'),
    slot('run easy', easyRunDay, 7, 'R.Easy'),
    slot('run long', runLongSessionDay, 9, 'R.Long'),
  ];
  if (sports === 'r') {
    slots.push(
      slot('run recovery', runLongSessionDay === 'wed' ? 'thu' : 'wed', 18, 'R.Recovery'),
      slot('run steady', runLongSessionDay === 'sat' ? 'fri' : 'sat', 9, 'R.Tempo', 'R.Easy'),
    );
  } else {
    slots.push(
      slot('bike quality', 'wed', 18.5, isPreparation ? 'B.Tempo' : 'B.Sprints', 'B.Threshold', 'B.Power'),
      slot('bike easy', 'fri', 17.5, 'B.Easy'),
      slot('bike long', bikeLongSessionDay, 8.5, 'B.Long'),
    );
    if (isPreparation && bikeLongSessionDay !== runLongSessionDay) {
      slots.push(slot('run off the bike', bikeLongSessionDay, 8.75, 'R.OffBike'));
    }
  }
  if (sports === 'sbr') {
    slots.push(
      slot('swim quality', 'wed', 6.5, 'S.Speed', 'S.Threshold', 'S.Tempo'),
      slot('swim easy', 'fri', 6.5, 'S.Technique', 'S.Endurance'),
    );
  }
  if (preferences.trainingDaysPerWeek > 0) {
    slots.push(slot('core', 'wed', 20.25, 'T.Core'), slot('legs', 'thu', 18, 'T.Legs'));
  }
  if (dayOff === 'none') slots.push(slot('recovery', 'mon', 18, sports === 'r' ? 'R.Recovery' : 'B.Recovery'));
  // Monday is the free day of the pattern, so it takes over what falls on another day off.
  return slots.map((each) => (each.weekday === dayOff ? { ...each, weekday: 'mon' } : each));
}

const MARATHON_METERS = 42_195;
const VOLUMES: Record<string, number> = { low: 0.8, high: 1.2 };

function volumeFor(stackId: string, preferences: TrainingPreferences): number {
  const choices: Record<string, string> = {
    swim: preferences.swimVolumePreference,
    bike: preferences.bikeVolumnPreferece,
    run: preferences.runVolumePreference,
  };
  return VOLUMES[choices[stackById(stackId)!.discipline] ?? ''] ?? 1;
}

/** The longest races need longer long sessions than the usual ones. */
function stretchFor(stackId: string, { race }: Phase): number {
  const { bike = 0, run = 0 } = (race && distanceOf(race)) ?? {};
  if (run < MARATHON_METERS) return 1;
  if (stackId === 'R.Long') return bike ? 1.35 : 1.6;
  return stackId === 'B.Long' && bike ? 1.4 : 1;
}

/** Three weeks build on each other and the fourth is easier, as are the weeks before a race. */
function loadOf(phase: Phase, week: number, hasRace: boolean): { level: number; volume: number } {
  const level = (phase.race ? 3 : 2) + Math.floor(week / 2);
  const weeksToRace = phase.race ? phase.weeks - 1 - week : Infinity;
  if (weeksToRace === 0) return { level: 1, volume: 0.7 };
  const isEasier = week % 4 === 3 || weeksToRace === 1 || hasRace;
  return isEasier ? { level: Math.max(1, level - 2), volume: 0.8 } : { level, volume: 1 };
}

const CHANGING_MINUTES = 5;

/** The sessions of one week, in order. Race day, the day before and the day after stay free. */
export function planWeek(monday: Day, phase: Phase, preferences: TrainingPreferences, races: Race[]): PlannedSession[] {
  if (phase.type === 'gap') return [];
  const week = weeksBetween(phase.start, monday);
  const hasRace = races.some(({ day }) => weeksBetween(monday, day) === 0);
  const { level, volume } = loadOf(phase, week, hasRace);

  const planned = slotsFor(preferences, !!phase.race)
    // Sore legs would last until the start.
    .filter(({ name }) => name !== 'legs' || !phase.race || week < phase.weeks - 1)
    .map(({ name, weekday, hour, stacks }) => {
      const stackId = stacks[(week % 4) % stacks.length]!;
      const day = addDays(
        monday,
        WEEKDAYS.findIndex((id) => id === weekday),
      );
      const seconds = usualSeconds(
        stackId,
        level,
        volume * volumeFor(stackId, preferences) * stretchFor(stackId, phase),
      );
      return { slot: name, day, startMinute: hour * 60, stackId, level, seconds };
    })
    .filter(({ day }) => races.every((race) => Math.abs(daysBetween(race.day, day)) > 1))
    .sort((a, b) => a.day.localeCompare(b.day) || a.startMinute - b.startMinute);

  planned.forEach((session, index) => {
    const before = planned[index - 1];
    if (before?.day !== session.day) return;
    session.startMinute = Math.max(session.startMinute, before.startMinute + before.seconds / 60 + CHANGING_MINUTES);
  });
  return planned;
}
