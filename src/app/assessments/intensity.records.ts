import type { AssessedDiscipline } from './assessment.records.ts';

/**
 * The values of one training zone. A field that begins with `then` has the value for the requested weather: `thenPower`
 * is the power in that weather, and `power` is the normalised power. Of the two pace ranges, the normalised one is
 * `paceRange` for a swim and `enPaceRange` for a run. The two ends of a range are joined by a hyphen.
 */
export interface TrainingIntensityZone {
  /** "z1" to "z6" */
  zoneType: string;
  hr?: string;
  pace?: string;
  thenPace?: string;
  paceRange?: string;
  enPaceRange?: string;
  power?: string | number;
  thenPower?: string | number;
  powerRange?: string;
  thenPowerRange?: string;
}

export type TrainingIntensities = Partial<Record<AssessedDiscipline, TrainingIntensityZone[] | null>>;

export type HomeWeather = Partial<Record<'tempF' | 'tempC' | 'humidity' | 'elevationFt', number | null>>;

export interface PaceUnits {
  swimUnits: 'yards' | 'meters';
  runUnits: 'miles' | 'kms';
}
