import type { Store, Table } from '../kit/store.ts';
import type { Session } from './sessions.ts';

/** The planner's sessions as they were before anybody moved, edited or deleted them. */
export const originals: Table<Session> = {
  name: 'original-sessions',
  id: (session) => session.id,
  owner: (session) => session.athleteId,
  order: (session) => session.day,
};

/** To be called with the session as it is before a change. */
export function rememberOriginal(store: Store, session: Session): void {
  if (session.slot && !store.get(originals, session.id)) store.put(originals, { ...session, completion: undefined });
}
