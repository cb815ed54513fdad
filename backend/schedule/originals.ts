import type { Day } from '#core/time/days';
import { refuse } from '../kit/answers.ts';
import type { Store, Table } from '../kit/store.ts';
import { type Session, sessions, sessionsBetween } from './sessions.ts';

/** The planner's sessions as they were before anybody moved, edited or deleted them. */
export const originals: Table<Session> = {
  name: 'original-sessions',
  id: (session) => session.id,
  owner: (session) => session.athleteId,
  order: (session) => session.day,
};

/** To be called with the session as it is before a change. */
export function rememberOriginal(store: Store, session: Session): void {
  if (session.slot && !store.get(originals, session.id))
    store.put(originals, { ...session, completion: undefined, weather: undefined });
}

/** Stores a change in such a way that it can be taken back. */
export function change(store: Store, before: Session, after: Session): void {
  rememberOriginal(store, before);
  store.put(sessions, after);
}

/** The notes stay: they were written by people, not by the planner. */
function putBack(store: Store, original: Session): void {
  const present = store.get(sessions, original.id);
  if (present?.completion) return;
  const { athleteNote, coachNote, revertedFromId } = present ?? original;
  store.put(sessions, { ...original, athleteNote, coachNote, revertedFromId });
  store.remove(originals, original.id);
}

function revertAssessment(store: Store, { id, replaced }: Session): void {
  store.remove(sessions, id);
  // Restoring its day may have brought it back already.
  if (replaced && !store.get(sessions, replaced.id)) store.put(sessions, { ...replaced, revertedFromId: id });
}

export function restoreSession(store: Store, session: Session): void {
  if (session.completion) refuse('A completed session cannot be restored.');
  const original = store.get(originals, session.id);
  if (session.replaced) revertAssessment(store, session);
  else if (original) putBack(store, original);
  else if (session.origin !== 'plan') refuse('This session was not in your plan, so there is nothing to restore.');
}

/** Brings back what was planned for the day and sends back what was moved onto it. What was added or completed stays. */
export function restoreDay(store: Store, athleteId: number, day: Day): void {
  const onDay = () => sessionsBetween(store, athleteId, day, day);
  for (const session of onDay()) if (session.replaced && !session.completion) revertAssessment(store, session);

  const present = onDay();
  const movedHere = present.flatMap(({ id }) => store.get(originals, id) ?? []);
  for (const original of [...store.between(originals, athleteId, day, day), ...movedHere]) {
    if (!present.some(({ replaced }) => replaced?.id === original.id)) putBack(store, original);
  }
}
