import type { VerifiedIdentity } from '#core/profile/account.records';
import { feetAndInches, WEIGHT_RANGES } from '#core/profile/body-measures';
import type { AthleteProfile, DateFormatPreference, MeasurementSystem } from '#core/profile/profile.records';
import { dateOrderNamed } from '#core/time/date-order';
import { type Day, readDay, writeDay } from '#core/time/days';
import { UnitUtils } from '#core/units/unit-utils';

type Profile = Partial<AthleteProfile>;

/** The values of the form for the athlete's body data, in the member's units. */
export interface PhysicalFactors {
  gender: string;
  dob: Day | null;
  height: number | null;
  weight: number | null;
  typicalRaceWeigth: number | null;
  armSpan: number | null;
  sleepHours: number | null;
  lifeStressRating: number | null;
  nutritionRating: number | null;
}

const HEIGHT_TOLERANCE_CM = 2.5;

/** Returns the date format of the profile's cards. By default, the month comes first, even with metric units. */
export const dateFormOf = ({ prefDateFormat }: Profile): DateFormatPreference => dateOrderNamed(prefDateFormat);

export const dateText = (day: Day | null, profile: Profile): string => (day ? writeDay(day, dateFormOf(profile)) : '');

export const systemOf = (profile: Profile): MeasurementSystem =>
  profile.measurementSystem === 'metric' ? 'metric' : 'standard';

/** Returns the form's values. Weights are rounded to whole numbers, except those that the member has just `typed`. */
export function physicalFactorsOf(profile: Profile, typed: Profile = {}): PhysicalFactors {
  const number = (name: keyof Profile) => Number(profile[name]) || null;
  const weight = (name: keyof Profile) => (number(name) === typed[name] ? number(name) : Math.round(number(name) ?? 0));
  return {
    gender: profile.gender?.toLowerCase() ?? '',
    dob: readDay(profile.dob),
    height: number('height'),
    weight: weight('weight') || null,
    typicalRaceWeigth: weight('typicalRaceWeigth') || null,
    armSpan: number('armSpan'),
    sleepHours: number('sleepHours'),
    lifeStressRating: number('lifeStressRating'),
    nutritionRating: number('nutritionRating'),
  };
}

/** Converts the edited fields to the profile's format. Omits empty ones, and converts centimetres to strings. */
export function profileChangesOf(edited: Partial<PhysicalFactors>, profile: Profile): Profile {
  const changes: Profile = Object.fromEntries(Object.entries(edited).filter(([, value]) => value));
  if (edited.dob) changes.dob = writeDay(edited.dob, 'MM/DD/YYYY');
  for (const name of ['height', 'armSpan'] as const) {
    if (edited[name] && systemOf(profile) === 'metric') changes[name] = String(edited[name]);
  }
  if (profile.prefDateFormat && profile.prefDateFormat !== dateFormOf(profile))
    changes.prefDateFormat = dateFormOf(profile);
  return changes;
}

export function lengthText(length: number | null, system: MeasurementSystem): string {
  if (!length) return '';
  return system === 'metric' ? `${length} cms` : feetAndInches(length);
}

export const weightText = (weight: number | null, system: MeasurementSystem): string =>
  weight ? `${weight} ${WEIGHT_RANGES[system].unit}` : '';

/** Returns the verified date of birth and height as strings, and whether the profile has the same values. */
export function compareWithIdentity(profile: Profile, identity: VerifiedIdentity) {
  const system = systemOf(profile);
  const dob = readDay(identity.dob);
  const centimetres = Number(identity.height);
  const height = system === 'metric' ? centimetres : UnitUtils.convertCmstoInches(centimetres);
  const own = system === 'metric' ? Number(profile.height) : UnitUtils.getHeightInCms(Number(profile.height));
  return {
    dob: { text: dateText(dob, profile) || '-', matches: !!dob && dob === readDay(profile.dob) },
    height: { text: lengthText(height, system) || '-', matches: Math.abs(own - centimetres) <= HEIGHT_TOLERANCE_CM },
  };
}
