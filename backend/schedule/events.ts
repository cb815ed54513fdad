import type { Caller } from '../kit/caller.ts';
import type { EventKind } from '../kit/events.ts';
import type { Session } from './sessions.ts';

/** A session was added (there is no `before`), edited or completed. */
export const SESSION_SAVED: EventKind<{ before?: Session; after: Session; author?: Caller }> = {
  name: 'session saved',
};
