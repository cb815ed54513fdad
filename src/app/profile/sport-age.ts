import type { AthleteProfile } from '#core/profile/profile.records';
import { readDay, toDate } from '#core/time/days';

// The back end imports this module, too.

export const SPORTS = ['swim', 'bike', 'run'] as const;

const MS_PER_YEAR = 86_400_000 * 365.2425;

/** Returns the whole years of practice in each sport that has a start date. */
export function sportAgesOf(profile: Partial<AthleteProfile>, now: Date): Partial<AthleteProfile> {
  const ages: Partial<AthleteProfile> = {};
  for (const sport of SPORTS) {
    const start = readDay(profile[`${sport}StartDate`]);
    if (start) ages[`${sport}Age`] = Math.floor((now.getTime() - toDate(start).getTime()) / MS_PER_YEAR);
  }
  return ages;
}
