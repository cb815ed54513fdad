import type { AthleteProfile } from '#core/profile/profile.records';
import { addDays, readDay, writeDay } from '#core/time/days';
import type { Context } from '../kit/context.ts';
import { randomFor } from '../kit/random.ts';
import type { Store } from '../kit/store.ts';
import { FURTHER_ATHLETES, FURTHER_COACHES, HELEN } from './further-people.ts';
import { type Account, accountOf, accounts, athleteOf, athletes, coaches } from './members.ts';
import { newAthlete } from './new-athlete.ts';
import { ADMIN, DANIEL, JONAS, LUCIA, MARTA, type Person, PRIYA, SAM, TOM } from './people.ts';
import { COACH_AGREEMENT, IN_TRAINING } from './seed.ts';

/** The further members live in the same towns as these members. */
const NEIGHBOURS = [SAM, TOM, MARTA, PRIYA, JONAS, LUCIA];
/** How many of the further athletes are Daniel's, and how many of the next ones are Helen's. The rest have no coach. */
const [DANIELS, HELENS] = [35, 4];

const homeFor = (store: Store, index: number) => athleteOf(store, NEIGHBOURS[index % NEIGHBOURS.length]!.id).home;

function addAccount(store: Store, { id, email }: Person, changes?: Partial<Account>): void {
  store.put(accounts, { ...accountOf(store, DANIEL.id), id, email, ...changes });
}

function addCoach(store: Store, { id, ...names }: Person, index: number): void {
  const { city, region: state, countryCode } = homeFor(store, index) ?? {};
  const korvidOnboardUrl = `${names.firstName}-${names.lastName}`.toLowerCase();
  store.put(coaches, {
    coachId: id,
    ...names,
    city,
    state,
    countryCode,
    korvidOnboardUrl,
    coachAgreement: COACH_AGREEMENT,
  });
}

/**
 * Returns the athlete's gender, date of birth and the date they started running. Every third woman is close to Marta in
 * both dates, and every third man to Tom, so that Marta and Tom aren't alone on their filtered leaderboards.
 */
function pastOf(store: Store, index: number, random: () => number): Partial<AthleteProfile> {
  const model = athleteOf(store, (index % 2 ? TOM : MARTA).id).profile;
  const isPeer = index % 6 < 2;
  const near = (date: string | undefined, days: number) =>
    writeDay(addDays(readDay(date)!, Math.round((2 * random() - 1) * (isPeer ? 150 : days))), 'MM/DD/YYYY');
  return { gender: model.gender, dob: near(model.dob, 13 * 365), runStartDate: near(model.runStartDate, 4 * 365) };
}

function addAthlete(store: Store, person: Person, index: number): void {
  const random = randomFor(`further athlete ${person.id}`);
  const between = (low: number, high: number) => Math.round(low + random() * (high - low));
  const isMan = index % 2 === 1;
  const weight = isMan ? between(66, 88) : between(52, 70);
  const runSecondsPerKm = between(255, 350);
  const runLthr = between(158, 178);
  const athlete = newAthlete(person, {
    ...IN_TRAINING,
    ...pastOf(store, index, random),
    ...(index % 10 === 4 && { memberSource: 'RUNQOR', phaseTrainingPreferences: 'r' }),
    height: isMan ? between(172, 192) : between(158, 178),
    weight,
    bikeFtp: between(2.4 * weight, 3.8 * weight),
    bikeLthr: runLthr - between(5, 11),
    runLthr,
    dayOff: index % 4 ? 'mon' : 'fri',
    trainingDaysPerWeek: 0,
  });
  store.put(athletes, {
    ...athlete,
    coachId: index < DANIELS ? DANIEL.id : index < DANIELS + HELENS ? HELEN.id : undefined,
    home: homeFor(store, Math.floor(index / 2)),
    thresholds: {
      swimSecondsPer100m: between(92, 140),
      runSecondsPerKm,
      runWatts: Math.round((1080 * weight) / runSecondsPerKm),
    },
  });
}

export function seedFurtherMembers({ store }: Context): void {
  for (const person of [...FURTHER_COACHES, ...FURTHER_ATHLETES]) addAccount(store, person);
  FURTHER_COACHES.forEach((person, index) => addCoach(store, person, index));
  FURTHER_ATHLETES.forEach((person, index) => addAthlete(store, person, index));
  addAccount(store, ADMIN, { isAdministrator: true });
  addCoach(store, ADMIN, 0);
}
