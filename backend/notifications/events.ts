import type { EventKind } from '../kit/events.ts';
import type { StoredNotification } from './notifications.ts';

/** An athlete asks for the notifications: the last moment to add what has become due. */
export const NOTIFICATIONS_ASKED: EventKind<{ athleteId: number }> = { name: 'notifications asked' };

/** The athlete's bell is about to show these: the moment to say where their sessions are by now. */
export const NOTES_ASKED: EventKind<{ notes: StoredNotification[] }> = { name: 'notes asked' };
