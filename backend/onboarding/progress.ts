import type { AthleteProfile } from '#core/profile/profile.records';
import { athleteOf, athletes, type Thresholds } from '../account/members.ts';
import { assessedThresholds } from '../assessments/record.ts';
import type { Store } from '../kit/store.ts';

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

export function finishOnboarding(store: Store, id: number): void {
  const athlete = athleteOf(store, id);
  store.put(athletes, {
    ...athlete,
    thresholds: athlete.thresholds ?? { ...BEGINNER, ...assessedThresholds(store, id) },
    profile: { ...FIRST_SETTINGS, ...athlete.profile, onboardingStatus: 'complete', onboardingStep: '' },
  });
}
