import { defaultExportPreferences } from '#preferences/workout-export-preferences';
import type { WorkoutExportOptions, WorkoutFileType } from '#schedule/workout-export.records';

const MOST_MINUTES = 90;

/** All files but FIT are made for trainers, which go by power. */
export function withFileType(choices: WorkoutExportOptions, type: WorkoutFileType): WorkoutExportOptions {
  return { ...choices, prefExportFileType: type, ...(type !== 'FIT' && { prefIntensityMetric: 'POWER' }) };
}

/** What the export sheet opens with. */
export function exportChoicesOf(stored: Partial<WorkoutExportOptions> | null): WorkoutExportOptions {
  const usual = defaultExportPreferences('bike');
  const choices: WorkoutExportOptions = {
    prefExportFileType: stored?.prefExportFileType ?? usual.prefExportFileType,
    prefIntensityMetric: stored?.prefIntensityMetric ?? usual.prefIntensityMetric,
    defaultPrependWUTime: Number(stored?.defaultPrependWUTime) || 0,
    defaultWUMSInsertTime: Number(stored?.defaultWUMSInsertTime) || 0,
    defaultAppendMSTime: Number(stored?.defaultAppendMSTime) || 0,
    exportHrForLowIntensity: !!stored?.exportHrForLowIntensity,
  };
  return withFileType(choices, choices.prefExportFileType);
}

/** The buttons keep to 0 to 90; a larger number can be typed. */
export function stepMinutes(minutes: number, by: 1 | -1): number {
  return (by > 0 ? minutes < MOST_MINUTES : minutes > 0) ? minutes + by : minutes;
}
