import type { BikeToRunFactors } from '#core/profile/account.records';
import type { AthleteProfile } from '#core/profile/profile.records';
import { daysBetween, readDay } from '#core/time/days';

/**
 * Returns how the athlete's cycling compares with their running. If a factor is below zero, cycling is the weaker sport
 * and needs more attention; if it is above zero, running is.
 */
export function bikeToRunFactors(profile: AthleteProfile): BikeToRunFactors {
  const lean = (difference: number) => Math.max(-3, Math.min(3, Math.round(difference))) || 0;
  const [bikeStart, runStart] = [readDay(profile.bikeStartDate), readDay(profile.runStartDate)];
  const bikeLead = Number(profile.equalizedBikeQor) - Number(profile.equalizedRunQor) || 0;
  const bikeToRunKorvids = lean(bikeLead / 5);
  const bikeToRunSportAge = bikeStart && runStart ? lean(daysBetween(bikeStart, runStart) / 730) : 0;
  // The threshold heart rate is usually some ten beats lower in cycling than in running.
  const bikeToRunFthr = lean((Number(profile.bikeLthr) + 10 - Number(profile.runLthr)) / 3);
  const bikeToRunFactorOverall = Math.sign(bikeLead) + bikeToRunKorvids + bikeToRunSportAge + bikeToRunFthr;
  return { bikeToRunFactorOverall, bikeToRunKorvids, bikeToRunSportAge, bikeToRunFthr };
}
