import { isTrue } from '#core/flag';
import type { WorkoutExportOptions, WorkoutFileType } from '#schedule/workout-export.records';
import type { ExportDiscipline, WorkoutExportPreferences } from './workout-export-preferences.records.ts';

export const MINUTE_FIELDS = ['defaultPrependWUTime', 'defaultWUMSInsertTime', 'defaultAppendMSTime'] as const;
export type MinuteField = (typeof MINUTE_FIELDS)[number];

const MOST_MINUTES = 90;

/** Returns the defaults for fields that an answer lacks. */
export function defaultExportPreferences(discipline: ExportDiscipline): WorkoutExportPreferences {
  const common = {
    autoPushToGarmin: false,
    autoPushToCoros: false,
    prefExportFileType: 'FIT',
    defaultPrependWUTime: 0,
    defaultAppendMSTime: 0,
  } as const;
  if (discipline === 'SWIM') return { ...common, prefIntensityMetric: 'PACE', poolLength: 0, poolUnits: 'STANDARD' };
  return {
    ...common,
    autoPushToZwift: false,
    autoPushToWahoo: false,
    prefIntensityMetric: 'POWER',
    defaultWUMSInsertTime: 0,
    exportHrForLowIntensity: false,
  };
}

/** Adds the defaults to an answer, and converts its flags and minutes, which may be strings or null. */
export function withDefaults(
  discipline: ExportDiscipline,
  answer: Partial<WorkoutExportPreferences> | null,
): WorkoutExportPreferences {
  const defaults = defaultExportPreferences(discipline);
  const record: Record<string, unknown> = { ...defaults, ...answer };
  for (const [field, usual] of Object.entries(defaults)) {
    if (typeof usual === 'boolean') record[field] = isTrue(record[field]);
  }
  for (const field of MINUTE_FIELDS) if (field in record) record[field] = Number(record[field]) || 0;
  for (const field of ['prefExportFileType', 'prefIntensityMetric'] as const) record[field] ||= defaults[field];
  return record as unknown as WorkoutExportPreferences;
}

/**
 * Changes the file type. All types but FIT are for indoor trainers, which use power, so choosing one sets the metric to
 * power.
 */
export function withFileType<Choices extends Partial<WorkoutExportOptions>>(
  choices: Choices,
  type: WorkoutFileType,
): Choices {
  return { ...choices, prefExportFileType: type, ...(type !== 'FIT' && { prefIntensityMetric: 'POWER' }) };
}

/** Returns the minutes typed into a field: 0 if it is empty, or null if it isn't a whole number. */
export function readMinutes(typed: unknown): number | null {
  const text = String(typed ?? '').trim();
  return /^\d*$/.test(text) ? Number(text) : null;
}

/** Returns the minutes after a press of a step button. The buttons stop at 0 and 90, but more can be typed. */
export function stepMinutes(minutes: number, by: 1 | -1): number {
  return (by > 0 ? minutes < MOST_MINUTES : minutes > 0) ? minutes + by : minutes;
}
