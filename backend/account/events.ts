import type { EventKind } from '../kit/events.ts';

/** An athlete's profile is about to be sent: the moment to end what has run out. */
export const PROFILE_ASKED_FOR: EventKind<{ athleteId: number }> = { name: 'profile asked for' };
