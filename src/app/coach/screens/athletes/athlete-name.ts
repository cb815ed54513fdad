import type { CoachAthlete } from '#coaching/coach.records';

/** Returns the name or, for an athlete who has signed up but not entered one yet, the e-mail address. */
export const nameOrAddressOf = ({ firstName, lastName, email }: CoachAthlete) =>
  [firstName, lastName].filter(Boolean).join(' ') || email;
