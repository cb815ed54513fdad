import type { UserType } from '#core/profile/profile.records';
import { refuse } from './answers.ts';

export interface Caller {
  id: number;
  kind: UserType;
  /** The coach who acts as this athlete, if the token was issued for that. */
  actingCoachId?: number;
}

/** Refuses a coach who acts as the athlete. `deed` completes the message: "Only the athlete can …". */
export function requireInPerson({ actingCoachId }: Caller, deed: string): void {
  if (actingCoachId !== undefined) refuse(`Only the athlete can ${deed}.`, 403);
}

/** Gives the router the facts about members that its access checks need. */
export interface Gate {
  /** Returns the member who uses a token. Refuses a token that is unknown or has expired. */
  callerOf(token: string): Caller;
  coachesAthlete(coachId: number, athleteId: number): boolean;
  coachIdOf(athleteId: number): number | undefined;
  isAdministrator(memberId: number): boolean;
}
