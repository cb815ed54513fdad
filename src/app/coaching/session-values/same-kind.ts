import type { ScheduledSession } from '#schedule/schedule.records';
import { disciplineOf, isBlank } from '#schedule/session-rules';

/** Returns the session's discipline followed by its stack, or by "blank" if it was written by hand. */
export const kindOf = (session: ScheduledSession): string =>
  `${disciplineOf(session)} ${isBlank(session) ? 'blank' : (session.sessionStackId ?? '')}`;

class ReplacedSessionError extends Error {
  /** The message for the coach. `serverMessageOf` reads it from this field, as it does for a refusal. */
  readonly msg = 'This session was replaced by another one in the meantime. Nothing was saved.';
}

/** Throws if a session of another kind has replaced the edited one, since the entered values wouldn't fit it. */
export function requireSameKind(edited: ScheduledSession, now: ScheduledSession): void {
  if (kindOf(edited) !== kindOf(now)) throw new ReplacedSessionError();
}
