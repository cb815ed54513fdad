import type { Flag, Id, IntensityMetric } from './schedule.records.ts';

export type WorkoutFileType = 'FIT' | 'ERG' | 'MRC' | 'ZWO';

export type WorkoutPushVendor = 'ZWIFT' | 'GARMIN' | 'COROS' | 'WAHOO';

/** How a workout is exported. Times are in minutes. */
export interface WorkoutExportOptions {
  prefExportFileType: WorkoutFileType;
  /** The measure of the steps' targets. With "VARIABLE", it can differ from step to step. Not sent for a swim. */
  prefIntensityMetric?: IntensityMetric | 'VARIABLE';
  /** The extra time before the warm-up. */
  defaultPrependWUTime: number;
  /** The extra time between the warm-up and the main set. */
  defaultWUMSInsertTime: number;
  /** The extra time between the main set and the cool-down. */
  defaultAppendMSTime: number;
  /** Whether the easy parts have heart-rate targets. */
  exportHrForLowIntensity: boolean;
}

export interface WorkoutDataAvailability {
  isWorkoutDownloadAllowed: Flag;
  isWorkoutPushAllowed: Flag;
  /** Why the workout can't be downloaded or sent. */
  pushDownloadErrorMessage?: string;
  workoutPushVendors: WorkoutPushVendor[];
}

export interface SendWorkoutRequest {
  vendorName: WorkoutPushVendor;
  memberId: Id;
  sessionId: number;
  location?: string;
  /** The device's position when `location` is "CURRENT", else the session's. */
  latitude?: number | null;
  longitude?: number | null;
}
