import { coaches, profileWithFeedOf } from '../backend/account/members.ts';
import type { Person } from '../backend/account/people.ts';
import type { Backend } from '../backend/server.ts';
import { issueToken } from '../backend/sign-in/tokens.ts';

/** Returns what local storage contains once the member has signed in. */
export function storedSignIn({ context }: Backend, member: Person, actingAs?: Person): Record<string, string> {
  // The onboarding record, with which the step-by-step pages continue.
  const entered = { 'korvid.onboardinguser': JSON.stringify({ email: member.email, password: '' }) };
  const athlete = ({ id }: Person, coachId?: number) => ({
    accessToken: issueToken(context, id, coachId),
    athleteProfile: JSON.stringify(profileWithFeedOf(context, id)),
    userType: 'athlete',
    // Both reminders to connect a device count as shown, so that none opens during a test.
    deviceConnectReminderCounter: '2',
  });
  const coach = context.store.get(coaches, member.id);
  if (!coach) return { ...athlete(member), ...entered };

  const own = {
    ...entered,
    coachAccessToken: issueToken(context, member.id),
    coachProfile: JSON.stringify(coach),
    userType: 'coach',
  };
  if (!actingAs) return own;
  const markers = { isCoachAccess: 'true', CoachRunAs: String(actingAs.id), coachLastPage: 'coach/coachAthletes' };
  return { ...own, ...athlete(actingAs, member.id), ...markers };
}
