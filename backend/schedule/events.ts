import type { Caller } from '../kit/caller.ts';
import type { EventKind } from '../kit/events.ts';
import type { Session } from './sessions.ts';

/**
 * Raised when a session was edited, completed or replaced by a test. Also raised for a new blank session, which has no
 * `before`.
 */
export const SESSION_SAVED: EventKind<{ before?: Session; after: Session; author?: Caller }> = {
  name: 'session saved',
};

/** Raised when a session's files were merged, unlinked or judged again. The session may no longer exist. */
export const SESSION_FILES_CHANGED: EventKind<Pick<Session, 'id' | 'athleteId'>> = { name: 'session files changed' };
