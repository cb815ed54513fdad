import { dayOf } from '#core/time/days';
import { refuse } from '../kit/answers.ts';
import { minuteOf } from '../kit/clock.ts';
import type { Store } from '../kit/store.ts';
import { sum } from '../prescriptions/workout.ts';
import { analyse } from './analysis.ts';
import { bytesNameOf, type DataFile, dataFiles, type FileKind } from './data-files.ts';
import { isFit, readFit, writeFit } from './fit.ts';
import { recordingFrom } from './points.ts';
import type { Recording } from './recording.ts';
import { simulate } from './simulate.ts';
import { readXml } from './xml.ts';

export interface Upload {
  bytes: Buffer;
  kind: FileKind;
  recording: Recording;
}

/** The kind is told by the content: a file's name proves nothing. */
export function readUpload(bytes: Buffer): Upload {
  const read = isFit(bytes) ? { kind: 'fit' as const, activity: readFit(bytes) } : readXml(bytes);
  if (!read) refuse('This is no FIT, TCX or GPX file.');
  return { bytes, kind: read.kind, recording: recordingFrom(read.activity) };
}

/** Stores it as an unlinked file of the day on which it was recorded. */
export function keepUpload(store: Store, athleteId: number, { bytes, kind, recording }: Upload): DataFile {
  const start = new Date(recording.start);
  const file = store.put(dataFiles, {
    id: store.nextId('data-files'),
    athleteId,
    day: dayOf(start),
    startMinute: minuteOf(start),
    discipline: recording.discipline,
    seconds: Math.round(sum([...analyse(recording).durations])),
    kind,
  });
  store.putFile(bytesNameOf(file), bytes);
  return file;
}

export function bytesOf(store: Store, file: DataFile): Buffer {
  if (file.simulation) return writeFit(simulate(file.simulation));
  return store.getFile(bytesNameOf(file)) ?? refuse('This file does not exist.', 404);
}

export function recordingOf(store: Store, file: DataFile): Recording {
  return file.simulation ? simulate(file.simulation) : readUpload(bytesOf(store, file)).recording;
}
