import { TextEncodeDecode } from '../text';
import { readDay, writeDay } from '../time/days';
import type { AthleteProfile } from './profile.records';

const FREE_TEXTS = ['triathlonGoals', 'trainingBackground'] as const;
const DATES = ['dob', 'swimStartDate', 'bikeStartDate', 'runStartDate'] as const;

/** A profile as it arrived, made ready for the cache. */
export function withPlainTexts(profile: AthleteProfile): AthleteProfile {
  const plain = { ...profile };
  for (const field of FREE_TEXTS) plain[field] &&= TextEncodeDecode.decodeAndReplaceBr(plain[field]);
  return plain;
}

/** A cached profile, made ready to be sent. */
export function forTheWire(profile: Partial<AthleteProfile>): Partial<AthleteProfile> {
  const wire = { ...profile };
  for (const field of FREE_TEXTS) wire[field] &&= TextEncodeDecode.getEncodedText(wire[field]);
  for (const field of DATES) {
    const day = readDay(wire[field]);
    if (day) wire[field] = writeDay(day, 'M/D/YYYY');
  }
  return wire;
}
