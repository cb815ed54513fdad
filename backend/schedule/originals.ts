import { isDeepStrictEqual } from 'node:util';
import type { Day } from '#core/time/days';
import { editsOf } from '#core/edits';
import { refuse } from '../kit/answers.ts';
import type { Caller } from '../kit/caller.ts';
import type { Store, Table } from '../kit/store.ts';
import { beforeFilesOf, type Session, sessions, sessionsBetween } from './sessions.ts';

/** A planner's session as it was before anybody moved, edited or deleted it, and what of that was the coach's doing. */
export interface Original extends Session {
  coachsEdits?: Partial<Session>;
  isDeletedByCoach?: true;
}

export const originals: Table<Original> = {
  name: 'original-sessions',
  id: (session) => session.id,
  owner: (session) => session.athleteId,
  order: (session) => session.day,
};

/** What somebody had put on the day of an A or B race, or rewritten there, until the race is deleted. */
export const displaced: Table<Session> = { ...sessions, name: 'displaced-sessions' };

/** To be called with the session as it is before a change. */
export function rememberOriginal(store: Store, session: Session): void {
  if (session.slot) keepOriginal(store, session);
}

/** Whoever has made the session. One that an assessment replaces was deleted by nobody, so its day can bring it back. */
export function keepOriginal(store: Store, session: Session): void {
  if (!store.get(originals, session.id))
    store.put(originals, { ...beforeFilesOf(session), completion: undefined, weather: undefined });
}

const planned = ({ completion, weather, interference, athleteNote, coachNote, revertedFromId, ...rest }: Session) =>
  rest;

/** A session that is as it was planned, because a change was taken back, follows the plan again. */
export function forgetUnchanged(store: Store, { id }: Pick<Session, 'id'>): void {
  const [present, original] = [store.get(sessions, id), store.get(originals, id)];
  if (present && original && isDeepStrictEqual(planned(present), planned(original))) store.remove(originals, id);
}

/** When in the day it starts, where, and on which bike: none of that says that the session is to stay in any case. */
const CIRCUMSTANCES = ['startMinute', 'indoor', 'location', 'position', 'bikeId'] as const satisfies (keyof Session)[];

const editedCircumstances = (original: Original, present: Session): Partial<Session> =>
  Object.fromEntries(
    CIRCUMSTANCES.filter((name) => !isDeepStrictEqual(original[name], present[name])).map((name) => [
      name,
      present[name],
    ]),
  );

/** Whether somebody has moved, rewritten, deleted or completed the session, so that no new plan may touch it. */
export function isSettled(store: Store, original: Original): boolean {
  const present = store.get(sessions, original.id);
  if (!present || present.completion) return true;
  const { coachsEdits: _, ...asPlanned } = original;
  return !isDeepStrictEqual(planned({ ...asPlanned, ...editedCircumstances(original, present) }), planned(present));
}

/** Stores a session that is planned in the place of a former one, with the circumstances that were set for that. */
export function planAnew(store: Store, session: Session, former: Session, original: Original): void {
  store.put(originals, { ...session, coachsEdits: original.coachsEdits });
  store.put(sessions, { ...session, ...editedCircumstances(original, former) });
  forgetUnchanged(store, session);
}

/** Stores a change in such a way that it can be taken back. */
export function change(store: Store, before: Session, after: Session, { actingCoachId }: Partial<Caller> = {}): void {
  rememberOriginal(store, before);
  store.put(sessions, after);
  if (!actingCoachId) return forgetUnchanged(store, after);
  const original = store.get(originals, before.id);
  if (!original) return;
  const { completion: _, weather: __, ...edits } = editsOf(before, after);
  store.put(originals, { ...original, coachsEdits: { ...original.coachsEdits, ...edits } });
}

/** To be called after a coach has deleted the session. */
export function noteCoachsDeletion(store: Store, { id }: Session): void {
  const original = store.get(originals, id);
  if (original) store.put(originals, { ...original, isDeletedByCoach: true });
}

/**
 * The notes stay: they were written by people, not by the planner. An athlete takes back what she has changed herself,
 * and a coach everything.
 */
function putBack(store: Store, stored: Original, { actingCoachId }: Caller): void {
  const present = store.get(sessions, stored.id);
  const { coachsEdits, isDeletedByCoach, ...original } = stored;
  const isCoachsToKeep = !actingCoachId && (coachsEdits || isDeletedByCoach);
  if (present?.completion || (isCoachsToKeep && isDeletedByCoach)) return;
  // Its own day still belongs to the race.
  const displacedThere = store.between(displaced, original.athleteId, original.day, original.day);
  if (displacedThere.some(({ id, replaced }) => (replaced?.id ?? id) === original.id)) return;
  store.remove(displaced, original.id);
  const { athleteNote, coachNote, revertedFromId } = present ?? original;
  const session = isCoachsToKeep ? { ...original, ...coachsEdits } : original;
  store.put(sessions, { ...session, athleteNote, coachNote, revertedFromId });
  if (!isCoachsToKeep) store.remove(originals, original.id);
}

export function revertAssessment(store: Store, { id, replaced }: Session): void {
  store.remove(sessions, id);
  // Restoring its day may have brought it back already.
  if (replaced && !store.get(sessions, replaced.id)) {
    store.put(sessions, { ...beforeFilesOf(replaced), revertedFromId: id });
    forgetUnchanged(store, replaced);
  }
}

export function restoreSession(store: Store, session: Session, caller: Caller): void {
  if (session.completion) refuse('A completed session cannot be restored.');
  const original = store.get(originals, session.id);
  if (session.replaced) revertAssessment(store, session);
  else if (original) putBack(store, original, caller);
  else if (session.origin !== 'plan') refuse('This session was not in your plan, so there is nothing to restore.');
}

/** Brings back what was planned for the day and sends back what was moved onto it. What was added or completed stays. */
export function restoreDay(store: Store, day: Day, caller: Caller): void {
  const athleteId = caller.id;
  const onDay = () => sessionsBetween(store, athleteId, day, day);
  for (const session of onDay()) if (session.replaced && !session.completion) revertAssessment(store, session);

  const present = onDay();
  const movedHere = present.flatMap(({ id }) => store.get(originals, id) ?? []);
  for (const original of [...store.between(originals, athleteId, day, day), ...movedHere]) {
    if (!present.some(({ replaced }) => replaced?.id === original.id)) putBack(store, original, caller);
  }
}
