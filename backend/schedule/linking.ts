import { athleteOf } from '../account/members.ts';
import type { Store } from '../kit/store.ts';
import { isSport } from '../prescriptions/zones.ts';
import { type DataFile, dataFiles } from '../recordings/data-files.ts';
import { recordingOf } from '../recordings/file-contents.ts';
import { completeByFiles } from './completion.ts';
import { type Session, sessions } from './sessions.ts';

/** Completes the session with these files, all of them, and stores it. */
export function linkFiles(store: Store, session: Session, files: DataFile[]): void {
  const recordings = files.map((file) => recordingOf(store, file));
  const isFirstFile = !session.completion?.recorded;
  const asRecorded = {
    ...session,
    startMinute: isFirstFile ? files[0]!.startMinute : session.startMinute,
    indoor: isFirstFile && isSport(session.type) ? !recordings[0]!.latitude : session.indoor,
  };
  const ids = files.map(({ id }) => id);
  store.put(sessions, completeByFiles(athleteOf(store, session.athleteId), asRecorded, ids, recordings));
  for (const file of files) store.put(dataFiles, { ...file, day: session.day, sessionId: session.id });
}
