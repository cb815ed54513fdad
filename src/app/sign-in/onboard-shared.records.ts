import type { LanguageCode, MeasurementSystem } from '#core/profile/profile.records';

/** An entry of the onboarding checklist, as `OnboardSharedService` announces it. */
export interface ChecklistStep {
  key: string;
  /** A message key, or a text that isn't translated. */
  title: string;
  isLoading?: boolean;
}

/** A new member's name, language and home, for the request that saves them. Fields without a value are omitted. */
export interface BasicInformation {
  firstName: string;
  lastName: string;
  defaultLanguageCode?: LanguageCode;
  memberId?: number;
  city?: string;
  state?: string;
  country?: string;
  zip?: string;
  geocodeResults?: readonly object[];
  euConsentAgreed: number;
}

export interface PhysicalAttributes {
  memberId?: number;
  gender: 'm' | 'f';
  /** "MM/DD/YYYY" for the standard system, "DD/MM/YYYY" for the metric system. */
  birthDate: string;
  preferredMeasurementSystem: MeasurementSystem;
  /** In inches or centimetres, depending on the measurement system. */
  height: number;
  /** In pounds or kilograms, depending on the measurement system. */
  weight: number;
}
