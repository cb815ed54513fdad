import type { Day } from '#core/time/days';
import { athleteOf } from '../account/members.ts';
import type { Store } from '../kit/store.ts';
import { isSport } from '../prescriptions/zones.ts';
import { type DataFile, dataFiles } from '../recordings/data-files.ts';
import { legsOf } from '../recordings/file-contents.ts';
import { distinct, legsFor } from '../recordings/legs.ts';
import { localStartOf, type Recording } from '../recordings/recording.ts';
import { completeByFiles } from './completion.ts';
import { newSession, type Session, sessions } from './sessions.ts';

/** Creates a session from a file that belongs to none. The session is neither stored nor linked to the file yet. */
export function sessionFromFile(store: Store, { athleteId, day, startMinute, discipline, seconds }: DataFile): Session {
  return newSession(store, {
    athleteId,
    day,
    startMinute,
    type: discipline,
    origin: 'file',
    title: `${discipline.toUpperCase()} Session`,
    plannedSeconds: seconds,
    texts: { warmUp: '', mainSet: 'Created from synced session file', coolDown: '' },
    awaitsReview: false,
  });
}

/** Completes the session with these files and stores it. Pass all of its files, including those linked before. */
export function linkFiles(store: Store, session: Session, files: DataFile[], day = session.day): Session {
  const recordings = distinct(files.map((file) => legsFor(session.type, legsOf(store, file))));
  const asRecorded = session.completion?.recorded ? session : withFactsOf(recordings[0]!, session, day);
  const ids = files.map(({ id }) => id);
  for (const file of files) store.put(dataFiles, { ...file, sessionId: session.id });
  return store.put(sessions, completeByFiles(athleteOf(store, session.athleteId), asRecorded, ids, recordings));
}

/** Returns the values that linking files will change, so that unlinking can restore them. */
export const asBeforeFiles = ({ day, startMinute, indoor, weather, completion }: Session): Session['beforeFiles'] => ({
  day,
  startMinute,
  indoor,
  weather,
  completion,
});

function withFactsOf(recording: Recording, session: Session, newDay: Day): Session {
  return {
    ...session,
    day: newDay,
    startMinute: localStartOf(recording).startMinute,
    indoor: isSport(session.type) ? !recording.latitude : session.indoor,
    beforeFiles: asBeforeFiles(session),
  };
}
