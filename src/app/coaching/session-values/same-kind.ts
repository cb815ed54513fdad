import type { ScheduledSession } from '#schedule/schedule.records';
import { disciplineOf, isBlank } from '#schedule/session-rules';

/** Written by hand, or which of the generated ones. */
export const kindOf = (session: ScheduledSession): string =>
  `${disciplineOf(session)} ${isBlank(session) ? 'blank' : (session.sessionStackId ?? '')}`;

class ReplacedSessionError extends Error {
  /** Where a refusal has its text. */
  readonly msg = 'This session was replaced by another one in the meantime. Nothing was saved.';
}

/** What was entered for one kind of session makes no sense in another that has taken its place since. */
export function requireSameKind(edited: ScheduledSession, now: ScheduledSession): void {
  if (kindOf(edited) !== kindOf(now)) throw new ReplacedSessionError();
}
