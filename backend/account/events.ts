import type { EventKind } from '../kit/events.ts';

/** Raised when an athlete has to confirm a new e-mail address, but the client won't request the confirmation mail. */
export const CONFIRMATION_DUE: EventKind<{ athleteId: number }> = { name: 'confirmation due' };

/**
 * Raised before an athlete's own screens get the profile. Listeners can first update it, for example to end the
 * checklist for new members.
 */
export const PROFILE_ASKED_FOR: EventKind<{ athleteId: number }> = { name: 'profile asked for' };
