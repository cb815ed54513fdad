import type { EventKind } from '../kit/events.ts';
import type { StoredNotification } from './notifications.ts';

/** Raised before an athlete's notifications are returned, so that listeners can add those that have become due. */
export const NOTIFICATIONS_ASKED: EventKind<{ athleteId: number }> = { name: 'notifications asked' };

/**
 * Raised before the coach's notes to an athlete are listed, so that listeners can update those about moved sessions.
 */
export const NOTES_ASKED: EventKind<{ notes: StoredNotification[] }> = { name: 'notes asked' };
