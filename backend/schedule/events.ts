import type { Caller } from '../kit/caller.ts';
import type { EventKind } from '../kit/events.ts';
import type { Session } from './sessions.ts';

/** A session was added (there is no `before`), edited or completed. */
export const SESSION_SAVED: EventKind<{ before?: Session; after: Session; author?: Caller }> = {
  name: 'session saved',
};

/** A session has lost its files, got further ones, or had them judged anew. It may be gone. */
export const SESSION_FILES_CHANGED: EventKind<Pick<Session, 'id' | 'athleteId'>> = { name: 'session files changed' };
