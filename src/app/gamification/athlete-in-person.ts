import type { LocalstorageService } from '#core/session/localstorage.service';

/** Whether the athlete is signed in, and not a coach. A reward is shown only once, so a coach must not see it first. */
export function isAthleteInPerson(session: LocalstorageService): boolean {
  return !!session.getAccessToken() && !session.actsAsAthlete() && !session.isCoachLogin();
}
