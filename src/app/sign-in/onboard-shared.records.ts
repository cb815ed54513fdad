import type { LanguageCode, MeasurementSystem } from '#core/profile/profile.records';

/** An entry of the onboarding checklist, as `OnboardSharedService` announces it. */
export interface ChecklistStep {
  key: string;
  /** A message key. */
  title: string;
  isLoading?: boolean;
}

/** Fields without a value are omitted. */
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
  /** Month first for the standard system, day first for the metric one. */
  birthDate: string;
  preferredMeasurementSystem: MeasurementSystem;
  /** Inches or centimetres. */
  height: number;
  /** Pounds or kilograms. */
  weight: number;
}
