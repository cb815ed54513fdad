import { isTrue } from '#core/flag';
import { defaultExportPreferences, withFileType } from '#preferences/workout-export-preferences';
import type { WorkoutExportOptions } from '#schedule/workout-export.records';

/** Returns the initial choices of the export sheet: the stored preferences, and a default for each missing one. */
export function exportChoicesOf(stored: Partial<WorkoutExportOptions> | null): WorkoutExportOptions {
  const usual = defaultExportPreferences('bike');
  const choices: WorkoutExportOptions = {
    prefExportFileType: stored?.prefExportFileType ?? usual.prefExportFileType,
    prefIntensityMetric: stored?.prefIntensityMetric ?? usual.prefIntensityMetric,
    defaultPrependWUTime: Number(stored?.defaultPrependWUTime) || 0,
    defaultWUMSInsertTime: Number(stored?.defaultWUMSInsertTime) || 0,
    defaultAppendMSTime: Number(stored?.defaultAppendMSTime) || 0,
    exportHrForLowIntensity: isTrue(stored?.exportHrForLowIntensity),
  };
  return withFileType(choices, choices.prefExportFileType);
}
