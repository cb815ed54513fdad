import { isHeightInRange, isWeightInRange, YOUNGEST_AGE } from '#core/profile/body-measures';
import type { AthleteProfile } from '#core/profile/profile.records';
import { ageOn, type Day, readDay } from '#core/time/days';
import { SPORTS } from '#profile/sport-age';
import { refuse } from '../kit/answers.ts';

const MEASURES = [
  ['height', 'height', isHeightInRange],
  ['armSpan', 'arm span', isHeightInRange],
  ['weight', 'weight', isWeightInRange],
  ['typicalRaceWeigth', 'typical race weight', isWeightInRange],
] as const;

/**
 * Refuses new values that are out of range. Unchanged ones aren't checked: every save sends the whole profile, and an
 * old value must not block other edits.
 */
export function requireWithinLimits(before: AthleteProfile, after: AthleteProfile, lastDay: Day): void {
  const changed = (name: keyof AthleteProfile) => (after[name] === before[name] ? undefined : after[name]);

  for (const [name, words, isInRange] of MEASURES) {
    const value = Number(changed(name));
    if (value && !isInRange(Math.trunc(value), after.measurementSystem)) refuse(`This ${words} is out of range.`);
  }

  const birth = readDay(changed('dob'));
  if (birth && ageOn(lastDay, birth) < YOUNGEST_AGE) refuse('You must be 16 years of age or older to use Korvid.');

  for (const sport of SPORTS) {
    const start = readDay(changed(`${sport}StartDate`));
    if (start && start > lastDay) refuse('A start date cannot lie in the future.');
  }
}
