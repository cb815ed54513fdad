import type { AthleteProfile } from '#core/profile/profile.records';
import { athleteOf, athletes } from '../account/members.ts';
import { BEGINNER } from '../assessments/assessed.ts';
import { followEntries } from '../assessments/record.ts';
import type { Store } from '../kit/store.ts';

/** The settings that a member gets without having chosen any. */
const FIRST_SETTINGS: Partial<AthleteProfile> = {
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
    thresholds: athlete.thresholds ?? BEGINNER,
    profile: { ...FIRST_SETTINGS, ...athlete.profile, onboardingStatus: 'complete', onboardingStep: '' },
  });
  followEntries(store, id);
}
