import type { UserType } from '#core/profile/profile.records';

export interface Caller {
  id: number;
  kind: UserType;
  /** Set when the token was given to a coach to act as this athlete. */
  actingCoachId?: number;
}

/** What the router has to know about members. */
export interface Gate {
  /** Refuses a token that is unknown or too old. */
  callerOf(token: string): Caller;
  coachesAthlete(coachId: number, athleteId: number): boolean;
  coachIdOf(athleteId: number): number | undefined;
}
