import type { EventKind } from '../kit/events.ts';

/** An athlete has a new address, and nobody asks for the mail that confirms it. */
export const CONFIRMATION_DUE: EventKind<{ athleteId: number }> = { name: 'confirmation due' };

/** An athlete's profile is about to be sent: the moment to end what has run out. */
export const PROFILE_ASKED_FOR: EventKind<{ athleteId: number }> = { name: 'profile asked for' };
