import type { AthleteProfile } from '#core/profile/profile.records';
import { athleteOf, athletes, type Thresholds } from '../account/members.ts';
import type { Store, Table } from '../kit/store.ts';

/** What a new member has answered. It becomes the athlete's when the registration is completed. */
const answered: Table<{ id: number } & Partial<Thresholds>> = { name: 'onboarding-thresholds', id: (row) => row.id };

/** A cautious start for what a member has left out. */
const BEGINNER: Thresholds = { swimSecondsPer100m: 150, runSecondsPerKm: 390, runWatts: 200 };
const FIRST_SETTINGS: Partial<AthleteProfile> = {
  bikeFtp: 140,
  bikeLthr: 160,
  runLthr: 168,
  phaseTrainingPreferences: 'sbr',
  trainingDaysPerWeek: 0,
  dayOff: 'mon',
  bikeLongSessionDay: 'sat',
  runLongSessionDay: 'sun',
};

export function noteThresholds(store: Store, id: number, found: Partial<Thresholds>): void {
  const athlete = athleteOf(store, id);
  if (athlete.thresholds) store.put(athletes, { ...athlete, thresholds: { ...athlete.thresholds, ...found } });
  else store.put(answered, { ...store.get(answered, id), ...found, id });
}

export function finishOnboarding(store: Store, id: number): void {
  const athlete = athleteOf(store, id);
  const { id: _id, ...found } = store.get(answered, id) ?? { id };
  store.put(athletes, {
    ...athlete,
    thresholds: athlete.thresholds ?? { ...BEGINNER, ...found },
    profile: { ...FIRST_SETTINGS, ...athlete.profile, onboardingStatus: 'complete', onboardingStep: '' },
  });
  store.remove(answered, id);
}
