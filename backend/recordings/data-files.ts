import type { Day } from '#core/time/days';
import { refuse } from '../kit/answers.ts';
import type { Store, Table } from '../kit/store.ts';
import type { Discipline } from '../prescriptions/zones.ts';
import type { Simulation } from './simulate.ts';

export type FileKind = 'fit' | 'tcx' | 'gpx';

/** What a device delivered for one activity. */
export interface DataFile {
  id: number;
  athleteId: number;
  /** Where the schedule shows it. */
  day: Day;
  startMinute: number;
  /** "other" when it has legs of several sports. */
  discipline: Discipline;
  seconds: number;
  kind: FileKind;
  /** Missing while no session claims it. */
  sessionId?: number;
  /** The files of the seed have this in place of their bytes. */
  simulation?: Simulation;
}

export const dataFiles: Table<DataFile> = {
  name: 'data-files',
  id: (file) => file.id,
  owner: (file) => file.athleteId,
  order: (file) => file.day,
};

export function dataFileOf(store: Store, athleteId: number, fileId: number): DataFile {
  const file = store.get(dataFiles, fileId);
  return file?.athleteId === athleteId ? file : refuse('This file does not exist.', 404);
}
