import type { Flag, Id, IntensityMetric } from './schedule.records.ts';

export type WorkoutFileType = 'FIT' | 'ERG' | 'MRC' | 'ZWO';

export type WorkoutPushVendor = 'ZWIFT' | 'GARMIN' | 'COROS' | 'WAHOO';

/** Times are in minutes. */
export interface WorkoutExportOptions {
  prefExportFileType: WorkoutFileType;
  /** The measure of the targets; "VARIABLE" leaves the choice to each step. Not sent for a swim. */
  prefIntensityMetric?: IntensityMetric | 'VARIABLE';
  /** Added before the warm-up. */
  defaultPrependWUTime: number;
  /** Inserted between the warm-up and the main set. */
  defaultWUMSInsertTime: number;
  /** Added after the main set, before the cool-down. */
  defaultAppendMSTime: number;
  /** Whether the easy parts have heart-rate targets. */
  exportHrForLowIntensity: boolean;
}

export interface WorkoutDataAvailability {
  isWorkoutDownloadAllowed: Flag;
  isWorkoutPushAllowed: Flag;
  /** Why the workout cannot be sent. */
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
