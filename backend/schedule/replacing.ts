import { athleteOf } from '../account/members.ts';
import type { Store } from '../kit/store.ts';
import { recipeFor } from '../prescriptions/prescribe.ts';
import { completeByHand, filesOf, releaseFiles, removeSession } from './completion.ts';
import { asBeforeFiles, linkFiles } from './linking.ts';
import { forgetUnchanged, keepOriginal, revertAssessment } from './originals.ts';
import {
  asBeforeHand,
  beforeFilesOf,
  beforeHandOf,
  fromRecipe,
  newSession,
  type Session,
  sessionOf,
  sessions,
} from './sessions.ts';

/**
 * Stores `session` with the completion and files of `done`, if any. The completion is then scored against the plan of
 * `session`.
 */
function takeOver(store: Store, session: Session, done: Session): Session {
  const { completion, day, startMinute, indoor, location, position, bikeId, weather, interference, athleteNote } = done;
  if (!completion) return store.put(sessions, session);

  const outcome = { completion, day, startMinute, indoor, location, position };
  const taken = { ...session, ...outcome, bikeId, weather, interference, athleteNote };
  if (completion.byHand) {
    const athlete = athleteOf(store, session.athleteId);
    const { seconds, byHand } = completion;
    return store.put(sessions, completeByHand(athlete, taken, seconds, byHand, asBeforeHand(session)));
  }
  return linkFiles(store, { ...taken, beforeFiles: asBeforeFiles(session) }, filesOf(store, done));
}

/** Replaces a session with a test. If the session is completed, the test takes over its completion. */
export function replaceByAssessment(store: Store, session: Session, assessmentId: string): Session {
  const { athleteId, day, startMinute, type, indoor, location, position } = beforeHandOf(beforeFilesOf(session));
  keepOriginal(store, session.replaced ?? session);
  removeSession(store, session);
  const test = newSession(store, {
    ...{ athleteId, day, startMinute, type, indoor, location, position },
    origin: 'athlete',
    replaced: session.replaced ?? session,
    ...fromRecipe(recipeFor(athleteOf(store, athleteId), assessmentId, 1)),
  });
  return takeOver(store, test, session);
}

/** Reverts a completed test: the session that it replaced comes back, and takes over the test's completion. */
export function revertCompleted(store: Store, test: Session, { id }: Session): void {
  // Restoring the day may already have brought back the replaced session.
  const isBack = !!store.get(sessions, id);
  revertAssessment(store, test);
  if (isBack) return releaseFiles(store, test);
  takeOver(store, sessionOf(store, test.athleteId, id), test);
  forgetUnchanged(store, { id });
}
