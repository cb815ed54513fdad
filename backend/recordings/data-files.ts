import type { Day } from '#core/time/days';
import { refuse } from '../kit/answers.ts';
import type { Store, Table } from '../kit/store.ts';
import type { Discipline } from '../prescriptions/zones.ts';
import type { Simulation } from './simulate.ts';

export type FileKind = 'fit' | 'tcx' | 'gpx';

/** A file in which a device has recorded an activity. */
export interface DataFile {
  id: number;
  athleteId: number;
  /**
   * The local day and time at which the recording started. The schedule shows the file on this day until it is linked
   * to a session.
   */
  day: Day;
  startMinute: number;
  /** "other" if the file's legs have different disciplines, as in a triathlon. */
  discipline: Discipline;
  seconds: number;
  kind: FileKind;
  /** Missing while the file isn't linked to a session. */
  sessionId?: number;
  /** Only for a file of the seed: the description from which its content is generated. No bytes are stored for it. */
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
