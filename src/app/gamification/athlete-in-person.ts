import type { LocalstorageService } from '#core/session/localstorage.service';

/** Rewards are for the athlete's own eyes: a coach would use them up. */
export function isAthleteInPerson(session: LocalstorageService): boolean {
  return !!session.getAccessToken() && !session.actsAsAthlete() && !session.isCoachLogin();
}
