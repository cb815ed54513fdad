import type { Day } from '#core/time/days';
import { type Athlete, athleteOf } from '../account/members.ts';
import type { Store } from '../kit/store.ts';
import type { Weather } from '../places/weather.ts';
import { isSport } from '../prescriptions/zones.ts';
import { type DataFile, dataFiles } from '../recordings/data-files.ts';
import { legsOf } from '../recordings/file-contents.ts';
import { distinct, legsFor } from '../recordings/legs.ts';
import { localStartOf, type Recording } from '../recordings/recording.ts';
import { completeByFiles } from './completion.ts';
import { beforeHandOf, newSession, type Session, sessions, weatherOf } from './sessions.ts';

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
  const athlete = athleteOf(store, session.athleteId);
  const asRecorded = session.completion?.recorded ? session : withFactsOf(athlete, recordings[0]!, session, day);
  const ids = files.map(({ id }) => id);
  for (const file of files) store.put(dataFiles, { ...file, sessionId: session.id });
  return store.put(sessions, completeByFiles(athlete, asRecorded, ids, recordings));
}

/** Returns the values that linking files will change, so that unlinking can restore them. */
export const asBeforeFiles = ({ day, startMinute, indoor, weather, completion }: Session): Session['beforeFiles'] => ({
  day,
  startMinute,
  indoor,
  weather,
  completion,
});

/**
 * Returns the weather that a member has entered, if any. Clients also send the forecast for the planned time when a
 * session is completed by hand. That doesn't count, as the session may have been recorded at another time.
 */
function enteredWeatherOf(athlete: Athlete, session: Session): Weather | undefined {
  const { weather } = session;
  const planned = beforeHandOf(session);
  const forecast = weatherOf(athlete, planned);
  // Clients round the values that they show and send.
  const isNear = (name: keyof Weather) => Math.abs(forecast[name] - weather![name]) <= 0.5;
  return weather && isNear('celsius') && isNear('humidity') && isNear('elevationMeters') ? planned.weather : weather;
}

function withFactsOf(athlete: Athlete, recording: Recording, session: Session, newDay: Day): Session {
  return {
    ...session,
    day: newDay,
    startMinute: localStartOf(recording).startMinute,
    indoor: isSport(session.type) ? !recording.latitude : session.indoor,
    weather: enteredWeatherOf(athlete, session),
    beforeFiles: asBeforeFiles(session),
  };
}
