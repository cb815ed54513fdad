import type { WorkoutExportOptions } from '#schedule/workout-export.records';

/** Spelled as in the path. */
export type ExportDiscipline = 'bike' | 'run' | 'SWIM';

/** Yards or metres. */
export type PoolUnits = 'STANDARD' | 'METRIC';

type NotForSwims = 'defaultWUMSInsertTime' | 'exportHrForLowIntensity';

/** One discipline's defaults for workout files. Members that are not listed here go back unchanged on saving. */
export interface WorkoutExportPreferences
  extends Required<Omit<WorkoutExportOptions, NotForSwims>>, Partial<Pick<WorkoutExportOptions, NotForSwims>> {
  autoPushToGarmin: boolean;
  autoPushToCoros: boolean;
  /** These two are not for swims either. */
  autoPushToZwift?: boolean;
  autoPushToWahoo?: boolean;
  /** Swims: 25 or 50; 0 when none is chosen. */
  poolLength?: number;
  poolUnits?: PoolUnits;
}

export type AutoSendField = Extract<keyof WorkoutExportPreferences, `autoPushTo${string}`>;
