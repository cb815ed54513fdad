import { randomUUID } from 'node:crypto';
import type { AthleteProfile } from '#core/profile/profile.records';
import type { Athlete } from './members.ts';
import type { Person } from './people.ts';

export const JUST_SIGNED_UP: Partial<AthleteProfile> = {
  onboardingStatus: 'incomplete',
  onboardingStep: 'REGISTRATION',
  gettingStartedAvailable: true,
  isEmailConfirmed: false,
};

export function newAthlete({ id, ...names }: Person, profile: Partial<AthleteProfile>): Athlete {
  return {
    id,
    profile: {
      athleteId: id,
      athleteProfileId: id,
      ...names,
      memberSource: 'KORVID',
      defaultLanguageCode: 'en',
      measurementSystem: 'metric',
      prefDateFormat: 'DD/MM/YYYY',
      bikes: [],
      ...profile,
    },
    preferences: {
      indoorTemperature: 68,
      indoorHumidity: 45,
      indoorElevation: 500,
      runIntensityMetric: 'GAP',
      sessionView: 'EXPANDED',
    },
    calendarKey: randomUUID(),
    connections: [],
  };
}
