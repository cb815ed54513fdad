import type { CoachAthlete } from '#coaching/coach.records';

/** Returns an athlete's name, or the e-mail address if the athlete hasn't entered a name yet. */
export const nameOrAddressOf = ({ firstName, lastName, email }: CoachAthlete) =>
  [firstName, lastName].filter(Boolean).join(' ') || email;
