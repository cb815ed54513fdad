import { addDays } from '#core/time/days';
import { athleteOf, athletes } from '../account/members.ts';
import { MARTA } from '../account/people.ts';
import type { Context } from '../kit/context.ts';
import { fitnessOf } from '../prescriptions/zones.ts';
import type { Facts } from './entries.ts';
import { raceSeconds, slowingFrom, TEST_KILOMETERS } from './formulas.ts';
import { BEGINNER } from './assessed.ts';
import { rememberEntries } from './corrections.ts';
import { plainCircumstances, recordWithoutPlanning } from './record.ts';
import { seedHistory } from './seed-history.ts';

const [MORNING, EVENING] = [7 * 60, 18 * 60];

/** Adds an entry per discipline for each athlete with thresholds. The entries result in exactly these thresholds. */
export function seedAssessments({ store, today }: Context): void {
  for (const athlete of store.all(athletes)) {
    if (!athlete.thresholds) continue;
    const { swimSecondsPer100m: pace, runSecondsPerKm, runWatts } = athlete.thresholds;
    const [bike, run] = [fitnessOf(athlete, 'bike'), fitnessOf(athlete, 'run')];
    const { bikeFtp, bikeLthr, runLthr } = { ...BEGINNER, ...athlete.profile };
    store.put(athletes, { ...athlete, untested: { ...athlete.thresholds, bikeFtp, bikeLthr, runLthr } });
    const add = (daysAgo: number, startMinute: number, facts: Pick<Facts, 'result'> & Partial<Facts>) =>
      recordWithoutPlanning(store, {
        ...plainCircumstances(athlete, addDays(today(athlete.id), -daysAgo), startMinute),
        ...facts,
      });

    add(26, MORNING, {
      indoor: true,
      result: { sport: 'swim', course: 'scm', test: '400/200', seconds400: 4 * pace - 10, seconds200: 2 * pace - 10 },
    });
    add(24, EVENING, {
      heartRate: bike.heartRate,
      bikeId: athlete.profile.bikes?.[0]?.bikeId,
      result: { sport: 'bike', test: 'MANUAL', watts: Math.round(bike.watts!) },
    });
    add(22, MORNING, {
      heartRate: run.heartRate,
      result: {
        sport: 'run',
        test: 'tt_5k',
        seconds: raceSeconds(TEST_KILOMETERS.tt_5k, runSecondsPerKm),
        watts: Math.round(runWatts * slowingFrom(TEST_KILOMETERS.tt_5k)),
      },
    });
  }
  seedHistory(store, athleteOf(store, MARTA.id), today(MARTA.id));
  for (const { id } of store.all(athletes)) rememberEntries(store, id);
}
