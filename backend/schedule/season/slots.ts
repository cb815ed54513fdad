import type { WeekdayId } from '#core/profile/profile.records';
import type { ScheduleSlot } from '#preferences/weekly-schedule.records';

/** A kind of session that takes place every week. */
export interface SlotKind {
  /** Identifies the slot in sessions and in the athlete's wishes. */
  name: string;
  /** The preferred weekday. "long ride" and "long run" stand for the day that the athlete has chosen for them. */
  usualDay: WeekdayId | 'long ride' | 'long run';
  hour: number;
  /** The kinds of workout that alternate in this slot from week to week. */
  stacks: string[];
  /** Used instead of `stacks` while the athlete is preparing for an A race. */
  raceStacks?: string[];
}

const kind = (name: string, usualDay: SlotKind['usualDay'], hour: number, ...stacks: string[]): SlotKind => ({
  name,
  usualDay,
  hour,
  stacks,
});

export const LONG_RIDE = kind('bike long', 'long ride', 8.5, 'B.Long');
export const RUN_OFF_THE_BIKE = kind('run off the bike', 'long ride', 11.5, 'R.OffBike');
/** Replaces the run off the bike for athletes who don't ride. */
export const STEADY_RUN = kind('run steady', 'sat', 9, 'R.Tempo', 'R.Easy');
export const LEG_STRENGTH = kind('legs', 'thu', 18, 'T.Legs');

/** The weekly sessions of each discipline by priority: a week with three rides has the first three. */
export const SLOT_KINDS: Record<ScheduleSlot['discipline'], SlotKind[]> = {
  run: [
    kind('run long', 'long run', 9, 'R.Long'),
    {
      ...kind('run quality', 'tue', 6.5, 'R.Threshold', 'R.Tempo', 'R.Hills'),
      raceStacks: ['R.Threshold', 'R.Tempo', 'R.Intervals'],
    },
    RUN_OFF_THE_BIKE,
    kind('run easy', 'thu', 7, 'R.Easy'),
    kind('run recovery', 'fri', 12, 'R.Recovery'),
  ],
  bike: [
    LONG_RIDE,
    {
      ...kind('bike quality', 'wed', 18.5, 'B.Sprints', 'B.Threshold', 'B.Power'),
      raceStacks: ['B.Tempo', 'B.Threshold', 'B.Power'],
    },
    kind('bike easy', 'fri', 17.5, 'B.Easy'),
    kind('bike recovery', 'sun', 16, 'B.Recovery'),
    kind('bike steady', 'mon', 18, 'B.Easy'),
  ],
  swim: [
    kind('swim quality', 'wed', 6.5, 'S.Speed', 'S.Threshold', 'S.Tempo'),
    kind('swim easy', 'fri', 6.5, 'S.Technique', 'S.Endurance'),
    kind('swim steady', 'mon', 12.5, 'S.Endurance', 'S.Technique'),
    kind('swim recovery', 'tue', 19, 'S.Recovery'),
    kind('swim short', 'thu', 12.5, 'S.Sprints', 'S.Recovery'),
  ],
  strength: [kind('core', 'wed', 20.25, 'T.Core'), LEG_STRENGTH],
};
