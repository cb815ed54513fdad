import { defaultExportPreferences, readMinutes } from '#preferences/workout-export-preferences';
import type {
  AutoSendField,
  ExportDiscipline,
  WorkoutExportPreferences,
} from '#preferences/workout-export-preferences.records';
import type { WorkoutExportOptions } from '#schedule/workout-export.records';
import { athleteOf } from '../account/members.ts';
import { refuse } from '../kit/answers.ts';
import { choiceIn, type Fields, isAbsent } from '../kit/fields.ts';
import type { Store, Table } from '../kit/store.ts';
import type { Session } from '../schedule/sessions.ts';

export const EXPORT_DISCIPLINES = ['bike', 'run', 'SWIM'] as const;

/** Limits additional time to a day, so that all durations fit into the fields of a file. */
const MOST_MINUTES = 1440;

interface Stored {
  athleteId: number;
  discipline: ExportDiscipline;
  preferences: WorkoutExportPreferences;
}

const exportPreferences: Table<Stored> = {
  name: 'exportPreferences',
  id: ({ athleteId, discipline }) => `${athleteId}/${discipline}`,
  owner: ({ athleteId }) => athleteId,
};

export function preferencesOf(store: Store, athleteId: number, discipline: ExportDiscipline): WorkoutExportPreferences {
  const stored = store.get(exportPreferences, `${athleteId}/${discipline}`);
  const preferences = { ...defaultExportPreferences(discipline), ...stored?.preferences };
  if (discipline !== 'SWIM' || preferences.poolLength) return preferences;
  // Until a pool is chosen, swims are exported in the member's own units. The preferences card must show the same.
  const inYards = athleteOf(store, athleteId).profile.measurementSystem === 'standard';
  return { ...preferences, poolUnits: inYards ? 'STANDARD' : 'METRIC' };
}

/**
 * Returns the preferences for a session's discipline. A discipline without any, such as strength, gets a run's
 * defaults.
 */
export function preferencesFor(store: Store, { athleteId, type }: Session): WorkoutExportPreferences {
  const discipline = EXPORT_DISCIPLINES.find((name) => name.toLowerCase() === type);
  return discipline ? preferencesOf(store, athleteId, discipline) : defaultExportPreferences('run');
}

function minutesIn(fields: Fields, name: string): number {
  const minutes = readMinutes(fields[name]);
  return minutes !== null && minutes <= MOST_MINUTES
    ? minutes
    : refuse(`Additional time must be a whole number of minutes, at most ${MOST_MINUTES}.`);
}

const switchIn = (fields: Fields, name: string) => !isAbsent(fields[name]) && choiceIn(fields, name, [true, false]);

export function optionsIn(fields: Fields): WorkoutExportOptions {
  return {
    prefExportFileType: choiceIn(fields, 'prefExportFileType', ['FIT', 'ERG', 'MRC', 'ZWO']),
    ...(!isAbsent(fields['prefIntensityMetric']) && {
      prefIntensityMetric: choiceIn(fields, 'prefIntensityMetric', ['POWER', 'HR', 'PACE', 'VARIABLE']),
    }),
    defaultPrependWUTime: minutesIn(fields, 'defaultPrependWUTime'),
    defaultWUMSInsertTime: minutesIn(fields, 'defaultWUMSInsertTime'),
    defaultAppendMSTime: minutesIn(fields, 'defaultAppendMSTime'),
    exportHrForLowIntensity: switchIn(fields, 'exportHrForLowIntensity'),
  };
}

/** Saves the preferences that the request contains. The others stay as they are. */
export function savePreferences(store: Store, athleteId: number, discipline: ExportDiscipline, sent: Fields) {
  const before = preferencesOf(store, athleteId, discipline);
  const fields: Fields = { ...before, ...sent };
  const autoSends: Record<AutoSendField, boolean> = {
    autoPushToGarmin: switchIn(fields, 'autoPushToGarmin'),
    autoPushToZwift: switchIn(fields, 'autoPushToZwift'),
    autoPushToCoros: switchIn(fields, 'autoPushToCoros'),
    autoPushToWahoo: switchIn(fields, 'autoPushToWahoo'),
  };
  const read: WorkoutExportPreferences = {
    ...before,
    ...optionsIn(fields),
    ...autoSends,
    ...(discipline === 'SWIM' && {
      poolLength: choiceIn({ poolLength: Number(fields['poolLength']) }, 'poolLength', [0, 25, 50]),
      poolUnits: choiceIn(fields, 'poolUnits', ['STANDARD', 'METRIC']),
    }),
  };
  if (read.prefExportFileType !== 'FIT') read.prefIntensityMetric = 'POWER';
  // Store only the fields that the discipline has. Swims lack some of them.
  const names = Object.keys(defaultExportPreferences(discipline)) as (keyof WorkoutExportPreferences)[];
  const preferences = Object.fromEntries(
    names.map((name) => [name, read[name]]),
  ) as unknown as WorkoutExportPreferences;
  return store.put(exportPreferences, { athleteId, discipline, preferences }).preferences;
}
