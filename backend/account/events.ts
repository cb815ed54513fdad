import type { EventKind } from '../kit/events.ts';

/** Raised when an athlete has a new e-mail address, and the client won't request the mail that confirms it. */
export const CONFIRMATION_DUE: EventKind<{ athleteId: number }> = { name: 'confirmation due' };

/** Raised before an athlete's own screens get the profile, so that listeners can first end what has expired. */
export const PROFILE_ASKED_FOR: EventKind<{ athleteId: number }> = { name: 'profile asked for' };
