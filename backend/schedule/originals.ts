import { isDeepStrictEqual } from 'node:util';
import type { Day } from '#core/time/days';
import { editsOf } from '#core/edits';
import { refuse } from '../kit/answers.ts';
import type { Caller } from '../kit/caller.ts';
import type { Store, Table } from '../kit/store.ts';
import { beforeFilesOf, type Session, sessions, sessionsBetween } from './sessions.ts';

/**
 * A session as it was before somebody moved, edited, deleted or replaced it. The coach's changes since then are stored
 * separately, because the athlete can't revert them.
 */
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

/** Sessions that members had moved or changed before an A or B race took their day. Deleting the race restores them. */
export const displaced: Table<Session> = { ...sessions, name: 'displaced-sessions' };

/** Stores the original of a session, if the planner made the session. Pass the session as it is before a change. */
export function rememberOriginal(store: Store, session: Session): void {
  if (session.slot) keepOriginal(store, session);
}

/**
 * Stores a session's original unless it has one, even if the planner didn't make the session. Restoring a day can then
 * also bring back a session that an assessment has replaced.
 */
export function keepOriginal(store: Store, session: Session): void {
  if (!store.get(originals, session.id))
    store.put(originals, { ...beforeFilesOf(session), completion: undefined, weather: undefined });
}

const planned = ({ completion, weather, interference, athleteNote, coachNote, revertedFromId, ...rest }: Session) =>
  rest;

/**
 * Removes a session's original if the session matches it again. From then on, the session follows changes to the plan.
 */
export function forgetUnchanged(store: Store, { id }: Pick<Session, 'id'>): void {
  const [present, original] = [store.get(sessions, id), store.get(originals, id)];
  if (present && original && isDeepStrictEqual(planned(present), planned(original))) store.remove(originals, id);
}

/** Start time, place and bike. If only these were changed, the session still follows a new plan, but keeps them. */
const CIRCUMSTANCES = ['startMinute', 'indoor', 'location', 'position', 'bikeId'] as const satisfies (keyof Session)[];

const editedCircumstances = (original: Original, present: Session): Partial<Session> =>
  Object.fromEntries(
    CIRCUMSTANCES.filter((name) => !isDeepStrictEqual(original[name], present[name])).map((name) => [
      name,
      present[name],
    ]),
  );

/** Whether somebody has moved, rewritten, deleted or completed the session, so that a new plan must not change it. */
export function isSettled(store: Store, original: Original): boolean {
  const present = store.get(sessions, original.id);
  if (!present || present.completion) return true;
  const { coachsEdits: _, ...asPlanned } = original;
  return !isDeepStrictEqual(planned({ ...asPlanned, ...editedCircumstances(original, present) }), planned(present));
}

/** Replaces a session with a newly planned one, which keeps the start time, place and bike that members had changed. */
export function planAnew(store: Store, session: Session, former: Session, original: Original): void {
  store.put(originals, { ...session, coachsEdits: original.coachsEdits });
  store.put(sessions, { ...session, ...editedCircumstances(original, former) });
  forgetUnchanged(store, session);
}

/** Stores a changed session. The original of a planned session is kept, so that the change can be reverted. */
export function change(store: Store, before: Session, after: Session, { actingCoachId }: Partial<Caller> = {}): void {
  rememberOriginal(store, before);
  store.put(sessions, after);
  if (!actingCoachId) return forgetUnchanged(store, after);
  const original = store.get(originals, before.id);
  if (!original) return;
  const { completion: _, weather: __, ...edits } = editsOf(before, after);
  store.put(originals, { ...original, coachsEdits: { ...original.coachsEdits, ...edits } });
}

/** Marks a session as deleted by its coach, so that the athlete can't restore it. Call this after the deletion. */
export function noteCoachsDeletion(store: Store, { id }: Session): void {
  const original = store.get(originals, id);
  if (original) store.put(originals, { ...original, isDeletedByCoach: true });
}

/**
 * Restores a session to its original, but keeps its notes, which the planner didn't write. An athlete can't revert the
 * coach's changes; a coach reverts everything.
 */
function putBack(store: Store, stored: Original, { actingCoachId }: Caller): void {
  const present = store.get(sessions, stored.id);
  const { coachsEdits, isDeletedByCoach, ...original } = stored;
  const isCoachsToKeep = !actingCoachId && (coachsEdits || isDeletedByCoach);
  if (present?.completion || (isCoachsToKeep && isDeletedByCoach)) return;
  // Don't restore the session while the race that displaced it is still on that day.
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
  // Restoring the day may already have brought back the replaced session.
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

/** Restores the day's planned sessions, and moves others back to their own days. Added and completed sessions stay. */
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
