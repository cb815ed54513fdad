import type { AthleteProfile, CoachProfile } from '#core/profile/profile.records';
import { newConnection } from './connections.ts';
import type { Context } from '../kit/context.ts';
import { hashSeedPassword } from './passwords.ts';
import { type Account, accounts, type Athlete, athletes, coaches } from './members.ts';
import type { Home } from '../places/home.ts';
import { JUST_SIGNED_UP, newAthlete } from './new-athlete.ts';
import { DANIEL, INES, JONAS, LUCIA, MARTA, NORA, type Person, PRIYA, SAM, TOM, UMA } from './people.ts';

/** The page with the terms to which coaches agree: the general ones, as there is no separate agreement for coaches. */
export const COACH_AGREEMENT = '/coach/pages/terms-and-conditions';

interface AthleteSeed extends Partial<Omit<Athlete, 'profile'>> {
  profile: Partial<AthleteProfile>;
  account?: Partial<Account>;
}

function home(city: string, region: string, countryCode: string, position: [number, number, number]): Home {
  const [latitude, longitude, elevationMeters] = position;
  return { city, region, countryCode, latitude, longitude, elevationMeters };
}

export const IN_TRAINING: Partial<AthleteProfile> = {
  onboardingStatus: 'complete',
  onboardingStep: '',
  educationalTourCompleted: true,
  isEmailConfirmed: true,
  sleepHours: 7,
  nutritionRating: 7,
  lifeStressRating: 4,
  allowHealthData: 1,
  emailPrefId: 6,
  k2vFactor: 'false',
  raceDivision: 'ag',
  phaseTrainingPreferences: 'sbr',
  trainingDaysPerWeek: 2,
  dayOff: 'mon',
  bikeLongSessionDay: 'sat',
  runLongSessionDay: 'sun',
  swimStartDate: '03/01/2019',
  bikeStartDate: '05/01/2017',
  runStartDate: '09/01/2014',
};

export function seedMembers(context: Context): void {
  const { store, demoPassword } = context;
  const passwordHash = hashSeedPassword(demoPassword);

  function addAccount({ id, email }: Person, changes?: Partial<Account>): void {
    store.put(accounts, { id, email, passwordHash, maySignIn: true, euConsentAgreed: 1, featuresOff: [], ...changes });
  }

  function addCoach(person: Person, details: Partial<CoachProfile>): void {
    const { id, ...names } = person;
    addAccount(person);
    store.put(coaches, {
      coachId: id,
      ...names,
      city: 'Boulder',
      state: 'CO',
      zipCode: '80302',
      countryCode: 'US',
      korvidOnboardUrl: `${names.firstName}-${names.lastName}`.toLowerCase(),
      coachAgreement: COACH_AGREEMENT,
      coachPreferencesRes: { landingPage: 'NOTIFICATIONS', numberOfWeeksToPresent: 2 },
      ...details,
    });
  }

  function addAthlete(person: Person, { profile, account, ...rest }: AthleteSeed): void {
    addAccount(person, account);
    const athlete = newAthlete(person, profile);
    store.put(athletes, { ...athlete, ...rest });
  }

  addCoach(DANIEL, { mobilePhone: '+1 303 555 0142', address1: '1820 Pearl Street' });
  addCoach(INES, {
    primaryCoachId: DANIEL.id,
    coachPreferencesRes: { landingPage: 'ATHLETES', numberOfWeeksToPresent: 1 },
  });

  addAthlete(MARTA, {
    coachId: DANIEL.id,
    home: home('Freiburg', 'BW', 'DE', [47.999, 7.842, 278]),
    thresholds: { swimSecondsPer100m: 104, runSecondsPerKm: 268, runWatts: 255 },
    connections: [newConnection(context, 'garmin'), newConnection(context, 'zwift')],
    profile: {
      ...IN_TRAINING,
      gender: 'f',
      dob: '04/17/1990',
      height: 171,
      weight: 62,
      typicalRaceWeigth: 61,
      prefDateFormat: 'MM/DD/YYYY',
      bikeFtp: 228,
      bikeLthr: 162,
      runLthr: 171,
      triathlonGoals: 'Under%205%20hours%20over%20the%20half%20distance',
    },
  });
  addAthlete(TOM, {
    coachId: DANIEL.id,
    home: home('Austin', 'TX', 'US', [30.267, -97.743, 149]),
    thresholds: { swimSecondsPer100m: 122, runSecondsPerKm: 312, runWatts: 280 },
    profile: {
      ...IN_TRAINING,
      gender: 'm',
      dob: '11/02/1978',
      height: 71,
      weight: 181,
      measurementSystem: 'standard',
      prefDateFormat: 'MM/DD/YYYY',
      bikeFtp: 215,
      bikeLthr: 154,
      runLthr: 163,
      dayOff: 'fri',
      isEmailConfirmed: false,
      educationalTourCompleted: false,
      gettingStartedAvailable: true,
    },
  });
  addAthlete(LUCIA, {
    coachId: DANIEL.id,
    home: home('Girona', 'CT', 'ES', [41.979, 2.821, 70]),
    thresholds: { swimSecondsPer100m: 91, runSecondsPerKm: 251, runWatts: 245 },
    connections: [newConnection(context, 'wahoo'), newConnection(context, 'trainerroad')],
    profile: {
      ...IN_TRAINING,
      gender: 'f',
      dob: '07/23/1996',
      height: 165,
      weight: 56,
      defaultLanguageCode: 'es',
      mobileFirstLogin: true,
      dayOff: 'none',
      bikeFtp: 218,
      bikeLthr: 170,
      runLthr: 178,
    },
  });
  addAthlete(JONAS, {
    coachId: DANIEL.id,
    home: home('Leipzig', 'SN', 'DE', [51.34, 12.375, 113]),
    thresholds: { swimSecondsPer100m: 113, runSecondsPerKm: 281, runWatts: 305 },
    connections: [newConnection(context, 'garmin', ['ACTIVITY_EXPORT', 'HEALTH_EXPORT'])],
    profile: {
      ...IN_TRAINING,
      gender: 'm',
      dob: '01/30/1985',
      height: 186,
      weight: 79,
      defaultLanguageCode: 'de',
      bikeFtp: 272,
      bikeLthr: 158,
      runLthr: 167,
    },
  });
  addAthlete(PRIYA, {
    coachId: DANIEL.id,
    account: { euConsentAgreed: 0 },
    home: home('Dublin', 'L', 'IE', [53.35, -6.26, 20]),
    thresholds: { swimSecondsPer100m: 140, runSecondsPerKm: 295, runWatts: 215 },
    connections: [newConnection(context, 'coros')],
    profile: {
      ...IN_TRAINING,
      gender: 'f',
      dob: '09/09/1992',
      height: 162,
      weight: 55,
      phaseTrainingPreferences: 'r',
      bikeFtp: 140,
      bikeLthr: 165,
      runLthr: 174,
    },
  });
  addAthlete(SAM, {
    home: home('Boulder', 'CO', 'US', [40.015, -105.27, 1655]),
    thresholds: { swimSecondsPer100m: 110, runSecondsPerKm: 275, runWatts: 285 },
    connections: [newConnection(context, 'strava')],
    profile: {
      ...IN_TRAINING,
      gender: 'm',
      dob: '06/12/1988',
      height: 69,
      weight: 158,
      measurementSystem: 'standard',
      prefDateFormat: 'MM/DD/YYYY',
      bikeFtp: 245,
      bikeLthr: 160,
      runLthr: 169,
      trainingDaysPerWeek: 0,
      dayOff: 'none',
    },
  });
  addAthlete(NORA, { profile: JUST_SIGNED_UP });
  addAthlete(UMA, { profile: JUST_SIGNED_UP, account: { maySignIn: false } });
}
