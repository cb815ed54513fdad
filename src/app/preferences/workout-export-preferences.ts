import type { ExportDiscipline, WorkoutExportPreferences } from './workout-export-preferences.records.ts';

export const MINUTE_FIELDS = ['defaultPrependWUTime', 'defaultWUMSInsertTime', 'defaultAppendMSTime'] as const;

/** What holds for a member that an answer leaves out. */
export function defaultExportPreferences(discipline: ExportDiscipline): WorkoutExportPreferences {
  return {
    autoPushToGarmin: false,
    autoPushToZwift: false,
    autoPushToCoros: false,
    autoPushToWahoo: false,
    prefExportFileType: 'FIT',
    prefIntensityMetric: discipline === 'SWIM' ? 'PACE' : 'POWER',
    defaultPrependWUTime: 0,
    defaultWUMSInsertTime: 0,
    defaultAppendMSTime: 0,
    exportHrForLowIntensity: false,
    ...(discipline === 'SWIM' && { poolLength: 0, poolUnits: 'STANDARD' }),
  };
}

/** What was typed into a minute field, as a number: 0 when it is empty, null when it is no whole number. */
export function readMinutes(typed: unknown): number | null {
  const text = String(typed ?? '').trim();
  return /^\d*$/.test(text) ? Number(text) : null;
}
