import type { UserType } from '#core/profile/profile.records';
import { refuse } from './answers.ts';

export interface Caller {
  id: number;
  kind: UserType;
  /** Set when the token was given to a coach to act as this athlete. */
  actingCoachId?: number;
}

/** For what only the athlete in person may do, and no coach who acts as the athlete. `deed` ends the reason. */
export function requireInPerson({ actingCoachId }: Caller, deed: string): void {
  if (actingCoachId !== undefined) refuse(`Only the athlete can ${deed}.`, 403);
}

/** What the router has to know about members. */
export interface Gate {
  /** Refuses a token that is unknown or too old. */
  callerOf(token: string): Caller;
  coachesAthlete(coachId: number, athleteId: number): boolean;
  coachIdOf(athleteId: number): number | undefined;
  isAdministrator(memberId: number): boolean;
}
