import type { WorkoutExportOptions } from '#schedule/workout-export.records';

/** The disciplines, spelled as in the back end's paths. */
export type ExportDiscipline = 'bike' | 'run' | 'SWIM';

/** "STANDARD" stands for yards, "METRIC" for metres. */
export type PoolUnits = 'STANDARD' | 'METRIC';

type NotForSwims = 'defaultWUMSInsertTime' | 'exportHrForLowIntensity';

/** One discipline's defaults for workout files. Fields not listed here are sent back unchanged. */
export interface WorkoutExportPreferences
  extends Required<Omit<WorkoutExportOptions, NotForSwims>>, Partial<Pick<WorkoutExportOptions, NotForSwims>> {
  autoPushToGarmin: boolean;
  autoPushToCoros: boolean;
  /** This field and the next one are missing for swims. */
  autoPushToZwift?: boolean;
  autoPushToWahoo?: boolean;
  /** The pool's length, 25 or 50, or 0 if no pool is chosen. Only for swims. */
  poolLength?: number;
  poolUnits?: PoolUnits;
}

export type AutoSendField = Extract<keyof WorkoutExportPreferences, `autoPushTo${string}`>;
