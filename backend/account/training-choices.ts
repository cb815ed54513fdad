import type { AthleteProfile } from '#core/profile/profile.records';
import { USUAL_LONG_BIKE_DAY, USUAL_LONG_RUN_DAY } from '#preferences/day-rules';
import type { MemberTrainingPreferences } from '#preferences/training-preferences.records';
import { perDiscipline } from '#preferences/weekly-volume';
import type { WeeklyVolumeRecord } from '#preferences/weekly-volume.records';
import type { Caller } from '../kit/caller.ts';
import type { Context } from '../kit/context.ts';
import type { EventKind } from '../kit/events.ts';
import { type Athlete, athletes, type TrainingDays } from './members.ts';

// An athlete's choices about training, with the defaults that apply where nothing was chosen.

export const trainingDaysOf = (profile: AthleteProfile): TrainingDays => ({
  dayOff: profile.dayOff ?? 'mon',
  bikeLongSessionDay: profile.bikeLongSessionDay ?? USUAL_LONG_BIKE_DAY,
  runLongSessionDay: profile.runLongSessionDay ?? USUAL_LONG_RUN_DAY,
});

export const volumeOf = ({ volume, usualVolume }: Athlete): WeeklyVolumeRecord =>
  volume ?? perDiscipline((discipline) => usualVolume?.[discipline] ?? { preference: 'standard' });

export function trainingPreferencesOf({ profile, training }: Athlete): Required<MemberTrainingPreferences> {
  const drills = training?.scheduleKpsDrills ?? 'INACTIVE';
  return {
    displayOtherActivities: training?.displayOtherActivities ?? 'ALL',
    scheduleKpsDrills: profile.phaseTrainingPreferences === 'r' ? 'UNAVAILABLE' : drills,
  };
}

/** Raised when the profile, volume or training preferences were saved, even if nothing has changed. */
export const CHOICES_SAVED: EventKind<{ before: Athlete; after: Athlete; author: Caller }> = { name: 'choices saved' };

export function saveChoices(
  { store, events }: Context,
  before: Athlete,
  changes: Partial<Athlete>,
  author: Caller,
): Athlete {
  const after = store.put(athletes, { ...before, ...changes });
  events.raise(CHOICES_SAVED, { before, after, author });
  return after;
}
