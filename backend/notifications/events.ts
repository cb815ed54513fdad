import type { EventKind } from '../kit/events.ts';

/** An athlete asks for the notifications: the last moment to add what has become due. */
export const NOTIFICATIONS_ASKED: EventKind<{ athleteId: number }> = { name: 'notifications asked' };
