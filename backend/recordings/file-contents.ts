import { deserialize, serialize } from 'node:v8';
import { gunzipSync, gzipSync } from 'node:zlib';
import { refuse } from '../kit/answers.ts';
import type { Store } from '../kit/store.ts';
import { type DataFile, dataFiles } from './data-files.ts';
import { disciplineOf } from './legs.ts';
import type { Upload } from './reading/read-upload.ts';
import { localStartOf, type Recording } from './recording.ts';
import { simulate } from './simulate.ts';
import { summarise, summaryOfAll } from './summaries.ts';
import { writeFit } from './write-fit.ts';

/** An upload is stored twice: the original file for downloads, and the legs read from it for everything else. */
const FORMS = ['original', 'legs'] as const;
type Form = (typeof FORMS)[number];

const nameOf = ({ id }: DataFile, form: Form) => `recordings/${id}/${form}`;

const stored = (store: Store, file: DataFile, form: Form) =>
  store.getFile(nameOf(file, form)) ?? refuse('This file does not exist.', 404);

/** Stores an upload on the day of its recording, without linking it to a session. */
export function keepUpload(store: Store, athleteId: number, { kind, legs, zipped }: Upload): DataFile {
  const file = store.put(dataFiles, {
    id: store.nextId('data-files'),
    athleteId,
    ...localStartOf(legs[0]!),
    discipline: disciplineOf(legs),
    seconds: summaryOfAll(legs.map((leg) => summarise(leg, 0).total)).seconds,
    kind,
  });
  store.putFile(nameOf(file, 'original'), zipped);
  store.putFile(nameOf(file, 'legs'), gzipSync(serialize(legs), { level: 1 }));
  return file;
}

export function removeDataFile(store: Store, file: DataFile): void {
  store.remove(dataFiles, file.id);
  for (const form of FORMS) store.removeFile(nameOf(file, form));
}

export function bytesOf(store: Store, file: DataFile): Buffer {
  return file.simulation ? writeFit(simulate(file.simulation)) : gunzipSync(stored(store, file, 'original'));
}

export function legsOf(store: Store, file: DataFile): Recording[] {
  if (file.simulation) return [simulate(file.simulation)];
  const bytes = stored(store, file, 'legs');
  return deserialize(isZipped(bytes) ? gunzipSync(bytes) : bytes) as Recording[];
}

/** Whether stored legs are compressed. Those in an older store may not be. */
const isZipped = (bytes: Buffer) => bytes.readUInt16BE() === 0x1f8b;
