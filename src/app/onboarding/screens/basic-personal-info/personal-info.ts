import type { AthleteProfile, LanguageCode, MeasurementSystem } from '#core/profile/profile.records';
import { usualDateOrder } from '#core/time/date-order';
import { type Day, readDay, writeDay } from '#core/time/days';
import type { BasicProfile, OnboardingUser } from '#sign-in/onboarding.records';
import { addressOf, type HomeAddressDraft, NO_ADDRESS } from '../../widgets/personal-details/home-address';

export interface PersonalInfo {
  firstName: string;
  lastName: string;
  gender: string;
  address: HomeAddressDraft;
  units: MeasurementSystem;
  dob: Day | null;
  height: number | null;
  weight: number | null;
}

export const dateFormatOf = ({ address, units }: PersonalInfo) =>
  usualDateOrder(addressOf(address).country ? units : 'standard');

/**
 * Returns the form's initial values from earlier entries. Birth date, height and weight are restored only if their
 * units are known.
 */
export function personalInfoFrom(record: OnboardingUser, profile: Partial<AthleteProfile>): PersonalInfo {
  const measures = record.units ? record : {};
  const units = record.units === 'metric' ? 'metric' : 'standard';
  const birthDate = measures.dob?.replace(/^(\d\d)(\d\d)(\d{4})$/, '$1/$2/$3');
  return {
    firstName: record.firstName || profile.firstName || '',
    lastName: record.lastName || profile.lastName || '',
    gender: record.gender?.toLowerCase() ?? '',
    address: { ...NO_ADDRESS, location: { text: record.location ?? '', place: null } },
    units,
    dob: readDay(birthDate, usualDateOrder(units)),
    height: Number(measures.height) || null,
    weight: Number(measures.weight) || null,
  };
}

/** Converts the form's values to the new member's record. Like `basicProfileOf`, expects a valid form. */
export function recordOf(info: PersonalInfo): OnboardingUser {
  return {
    firstName: info.firstName,
    lastName: info.lastName,
    fullName: `${info.firstName} ${info.lastName}`,
    gender: info.gender,
    location: info.address.location.text,
    units: info.units,
    height: String(info.height),
    weight: String(info.weight),
    dob: writeDay(info.dob!, dateFormatOf(info)).replaceAll('/', ''),
  };
}

export function basicProfileOf(info: PersonalInfo, athleteId: number, defaultLanguageCode: LanguageCode): BasicProfile {
  const { country, city = '', state = '', zip = '' } = addressOf(info.address);
  return {
    firstName: info.firstName.trim(),
    lastName: info.lastName.trim(),
    height: String(info.height),
    weight: String(info.weight),
    birthDate: writeDay(info.dob!, dateFormatOf(info)),
    gender: info.gender === 'f' ? 'F' : 'M',
    preferredMeasurementSystem: info.units,
    paymentDetails: { country, city, state, zip },
    athleteId,
    euConsentAgreed: 0,
    defaultLanguageCode,
  };
}
