import type { WeekdayId } from '#core/profile/profile.records';
import type { ScheduleSlot } from '#preferences/weekly-schedule.records';
import { levelNamed } from '#preferences/weekly-volume';
import type { SlotWishes } from '../../account/members.ts';
import { WEEKDAYS } from '../../kit/weekdays.ts';
import type { Choices } from './choices.ts';
import { LONG_RIDE, RUN_OFF_THE_BIKE, SLOT_KINDS, type SlotKind, STEADY_RUN } from './slots.ts';

type Discipline = ScheduleSlot['discipline'];

interface Wanted {
  kind: SlotKind;
  discipline: Discipline;
  priority: number;
}

/** One session of the weekly pattern. */
export interface Slot extends Wanted {
  weekday: WeekdayId;
  startMinute: number;
  /** Whether the athlete has set the start time. If so, the planner doesn't change it. */
  isOwnTime: boolean;
  indoor: boolean;
}

export const LATEST_START = 23 * 60 + 30;

/**
 * Returns how many sessions of a discipline a week has: the athlete's fixed number, or one within the range of the
 * chosen volume. In that range, the number can be higher for an athlete without a day off.
 */
function countOf(discipline: Discipline, { sports, hasStrength, volume, dayOff }: Choices): number {
  if (discipline === 'strength') return hasStrength ? SLOT_KINDS.strength.length : 0;
  if (!sports.includes(discipline[0]!)) return 0;
  const { preference, fixedLevel } = volume[discipline];
  if (fixedLevel) return fixedLevel;
  const { lower, upper } = levelNamed(discipline, preference).range;
  if (discipline === 'run' || dayOff === 'none') return upper;
  return Math.floor((lower + upper) / 2);
}

function wantedBy(choices: Choices): Wanted[] {
  const { sports, volume, preparesRace } = choices;
  // With a low run volume, an easy run takes the place of the run off the bike, unless the athlete is preparing for an
  // A race.
  const isLeftOut = (kind: SlotKind) =>
    kind === RUN_OFF_THE_BIKE && sports !== 'r' && volume.run.preference === 'low' && !preparesRace;
  return (Object.keys(SLOT_KINDS) as Discipline[]).flatMap((discipline) =>
    SLOT_KINDS[discipline]
      .map((kind, index) => ({ kind, discipline, priority: index + 1 }))
      .filter(({ kind }) => !isLeftOut(kind))
      .slice(0, countOf(discipline, choices))
      .map((slot) => (slot.kind === RUN_OFF_THE_BIKE && sports === 'r' ? { ...slot, kind: STEADY_RUN } : slot)),
  );
}

/** Returns the fixed day of a long session, or of the run off the bike, which follows the long ride. */
export function fixedDayOf({ usualDay }: SlotKind, choices: Choices): WeekdayId | undefined {
  if (usualDay === 'long ride') return choices.bikeLongSessionDay;
  return usualDay === 'long run' ? choices.runLongSessionDay : undefined;
}

/** Returns the number of days between two weekdays. Sunday and Monday are neighbours. */
function daysApart(one: WeekdayId, other: WeekdayId): number {
  const difference = Math.abs(WEEKDAYS.indexOf(one) - WEEKDAYS.indexOf(other));
  return Math.min(difference, 7 - difference);
}

const isHard = ({ discipline, priority }: Wanted) => priority === 2 && (discipline === 'bike' || discipline === 'run');

/**
 * Whether a slot can be on a day. A hard ride can't be on the day of the hard run or the long run, and needs a day
 * between itself and the long ride. For a hard run, the same applies with rides and runs exchanged.
 */
function suits(slot: Wanted, day: WeekdayId, choices: Choices, days: Map<Wanted, WeekdayId>): boolean {
  if (!isHard(slot)) return true;
  if ([...days].some(([other, taken]) => isHard(other) && taken === day)) return false;
  const { bikeLongSessionDay: ride, runLongSessionDay: run } = choices;
  const [own, other] = slot.discipline === 'bike' ? [ride, run] : [run, ride];
  return day !== other && daysApart(day, own) > 1;
}

/** Gives each slot a day: first the long sessions, then those placed by the athlete, the hard ones, and the others. */
function placed(wanted: Wanted[], choices: Choices, wishes: SlotWishes): Map<Wanted, WeekdayId> {
  const days = new Map<Wanted, WeekdayId>();
  const daysOf = (discipline: Discipline) =>
    [...days].flatMap(([each, day]) => (each.discipline === discipline ? day : []));
  const freeFor = ({ discipline }: Wanted) =>
    WEEKDAYS.filter((day) => day !== choices.dayOff && !daysOf(discipline).includes(day));
  const trainingOn = (day: WeekdayId) =>
    [...days].filter(([{ discipline }, taken]) => taken === day && discipline !== 'strength').length;

  /**
   * Returns the days that suit a slot. Leaves out those that already have two swims, rides or runs, while another
   * suitable day has none.
   */
  function goodFor(slot: Wanted): WeekdayId[] {
    const good = freeFor(slot).filter((day) => suits(slot, day, choices, days));
    const mayCrowd = slot.discipline === 'strength' || good.every((day) => trainingOn(day) > 0);
    return mayCrowd ? good : good.filter((day) => trainingOn(day) < 2);
  }

  function roomiest(slot: Wanted): WeekdayId | undefined {
    const rest = (day: WeekdayId) => Math.min(2, ...daysOf(slot.discipline).map((other) => daysApart(day, other)));
    const crowd = (day: WeekdayId) => [...days.values()].filter((other) => other === day).length;
    const candidates = goodFor(slot).length > 0 ? goodFor(slot) : freeFor(slot);
    return candidates.sort((one, other) => rest(other) - rest(one) || crowd(one) - crowd(other))[0];
  }

  /**
   * Returns the day that the athlete has chosen for a slot, unless the training days have changed since and no longer
   * allow it: by the rules for hard sessions, or because the long ride has come to that day and fills it.
   */
  function wished(slot: Wanted): WeekdayId | undefined {
    const former = { ...choices, ...choices.wishedFor };
    return freeFor(slot)
      .filter((day) => day === wishes[slot.kind.name]?.weekday)
      .find((day) =>
        day === choices.bikeLongSessionDay && day !== former.bikeLongSessionDay
          ? goodFor(slot).includes(day)
          : suits(slot, day, choices, days) || !suits(slot, day, former, days),
      );
  }

  // Monday is the usual day off. If the athlete has chosen another one, that day's slots move to Monday.
  const usual = (slot: Wanted) =>
    goodFor(slot).find((day) => day === (slot.kind.usualDay === choices.dayOff ? 'mon' : slot.kind.usualDay));

  const rounds: ((slot: Wanted) => WeekdayId | undefined)[] = [
    ({ kind }) => fixedDayOf(kind, choices),
    wished,
    (slot) => (isHard(slot) ? usual(slot) : undefined),
    (slot) => (isHard(slot) ? roomiest(slot) : undefined),
    usual,
    roomiest,
  ];
  for (const dayFor of rounds) {
    for (const slot of wanted) {
      const day = days.get(slot) ?? dayFor(slot);
      if (day) days.set(slot, day);
    }
  }
  return days;
}

/**
 * Returns the wishes whose weekdays count. A saved schedule has a weekday for every session, also for those that the
 * athlete left on their usual day. Once the training days have changed, these get the days that are usual then.
 */
function countingWishes({ wishes, wishedFor, ...choices }: Choices): SlotWishes {
  if (!wishedFor) return wishes;
  const usual = layPattern({ ...choices, ...wishedFor, wishes: {} });
  const isUsual = (name: string, day?: WeekdayId) =>
    usual.some(({ kind, weekday }) => kind.name === name && weekday === day);
  return Object.fromEntries(Object.entries(wishes).filter(([name, { weekday }]) => !isUsual(name, weekday)));
}

/** Returns the weekly pattern, from which the calendar is filled and which the schedule editor shows. */
export function layPattern(choices: Choices): Slot[] {
  const { wishes } = choices;
  const wanted = wantedBy(choices);
  const days = placed(wanted, choices, countingWishes(choices));
  const rideDelay = (wishes[LONG_RIDE.name]?.startMinute ?? LONG_RIDE.hour * 60) - LONG_RIDE.hour * 60;
  return wanted.map((slot) => {
    const { startMinute, indoor } = wishes[slot.kind.name] ?? {};
    const usualStart = slot.kind.hour * 60 + (slot.kind === RUN_OFF_THE_BIKE ? rideDelay : 0);
    return {
      ...slot,
      weekday: days.get(slot)!,
      startMinute: startMinute ?? Math.min(usualStart, LATEST_START),
      isOwnTime: startMinute !== undefined,
      indoor: indoor ?? (slot.discipline === 'swim' || slot.discipline === 'strength'),
    };
  });
}
