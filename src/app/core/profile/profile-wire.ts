import { CM_TO_INCH, INCH_TO_CM, KG_TO_LB, LB_TO_KG } from '../constants/units';
import { TextEncodeDecode } from '../text';
import { readDay, writeDay } from '../time/days';
import type { AthleteProfile, MeasurementSystem } from './profile.records';

const FREE_TEXTS = ['triathlonGoals', 'trainingBackground'] as const;
const DATES = ['dob', 'swimStartDate', 'bikeStartDate', 'runStartDate'] as const;

/** Converts a profile that the back end has sent to the form in which it is cached. */
export function withPlainTexts(profile: AthleteProfile): AthleteProfile {
  const plain = { ...profile };
  for (const field of FREE_TEXTS) plain[field] &&= TextEncodeDecode.decodeAndReplaceBr(plain[field]);
  return plain;
}

/** Converts a cached profile to the form that the back end expects. */
export function forTheWire(profile: Partial<AthleteProfile>): Partial<AthleteProfile> {
  const wire = { ...profile };
  for (const field of FREE_TEXTS) wire[field] &&= TextEncodeDecode.getEncodedText(wire[field]);
  for (const field of DATES) {
    const day = readDay(wire[field]);
    if (day) wire[field] = writeDay(day, 'M/D/YYYY');
  }
  return wire;
}

type Measures = Partial<Record<'height' | 'armSpan' | 'weight' | 'typicalRaceWeigth', number | string | null>>;

/** Converts the body measures among these fields from the other measurement system to `system`. */
export function convertedTo<Fields extends Measures>(system: MeasurementSystem, fields: Fields): Fields {
  const converted: Measures = { ...fields };
  const [length, weight] = system === 'metric' ? [INCH_TO_CM, LB_TO_KG] : [CM_TO_INCH, KG_TO_LB];
  for (const name of ['height', 'armSpan'] as const) converted[name] &&= Math.round(Number(fields[name]) * length);
  for (const name of ['weight', 'typicalRaceWeigth'] as const)
    converted[name] &&= Math.round(Number(fields[name]) * weight * 10) / 10;
  return converted as Fields;
}
