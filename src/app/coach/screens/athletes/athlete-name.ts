import type { CoachAthlete } from '#coaching/coach.records';

/** Who has just come by the coach's sign-up link has no name yet, and goes by their e-mail address. */
export const nameOrAddressOf = ({ firstName, lastName, email }: CoachAthlete) =>
  [firstName, lastName].filter(Boolean).join(' ') || email;
