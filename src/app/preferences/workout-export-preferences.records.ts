import type { WorkoutExportOptions } from '#schedule/workout-export.records';

/** Spelled as in the back end's paths. */
export type ExportDiscipline = 'bike' | 'run' | 'SWIM';

/** Yards or metres. */
export type PoolUnits = 'STANDARD' | 'METRIC';

type NotForSwims = 'defaultWUMSInsertTime' | 'exportHrForLowIntensity';

/** One discipline's defaults for workout files. Fields not listed here are sent back unchanged. */
export interface WorkoutExportPreferences
  extends Required<Omit<WorkoutExportOptions, NotForSwims>>, Partial<Pick<WorkoutExportOptions, NotForSwims>> {
  autoPushToGarmin: boolean;
  autoPushToCoros: boolean;
  /** These two are missing for swims, too. */
  autoPushToZwift?: boolean;
  autoPushToWahoo?: boolean;
  /** Only for swims: 25 or 50, or 0 if no pool is chosen. */
  poolLength?: number;
  poolUnits?: PoolUnits;
}

export type AutoSendField = Extract<keyof WorkoutExportPreferences, `autoPushTo${string}`>;
