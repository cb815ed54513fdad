import type { ScheduledSession } from '#schedule/schedule.records';
import { disciplineOf, isBlank } from '#schedule/session-rules';

/**
 * Returns a session's kind: the discipline, and then the id of its stack (the kind of workout) or, for a session that
 * was written by hand, "blank".
 */
export const kindOf = (session: ScheduledSession): string =>
  `${disciplineOf(session)} ${isBlank(session) ? 'blank' : (session.sessionStackId ?? '')}`;

class ReplacedSessionError extends Error {
  /** The message for the coach. `serverMessageOf` reads it from this field, as it does for a refusal. */
  readonly msg = 'This session was replaced by another one in the meantime. Nothing was saved.';
}

/** Throws if the edited session was replaced with one of another kind, for which the entered values aren't meant. */
export function requireSameKind(edited: ScheduledSession, now: ScheduledSession): void {
  if (kindOf(edited) !== kindOf(now)) throw new ReplacedSessionError();
}
