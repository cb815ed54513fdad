import { TestBed } from '@angular/core/testing';
import { answer, ATHLETE, COACH, refusal, setUp } from '#core/testing';
import { CoachNotificationsService } from './coach-notifications.service';
import { CoachService } from './coach.service';
import { ConversationService } from './conversation.service';

function actingAsAthlete() {
  const tools = setUp();
  tools.signInCoach();
  tools.auth.enterCoachRunAs(ATHLETE, 'athlete-token', 'athlete');
  return tools;
}

describe('CoachNotificationsService', () => {
  it.each<[Parameters<CoachNotificationsService['getCoachNotifications']>, string]>([
    [
      ['UNREAD', '', 0, 50, 'ALL', 'OLDEST_FIRST', false],
      'status=UNREAD&pageNo=0&pageSize=50&notificationDisplayOrder=OLDEST_FIRST',
    ],
    [
      ['FLAGGED', 'a&b #1', 2, 50, 'SESSION', 'NEWEST_FIRST', true],
      'flagged=true&pageNo=2&pageSize=50&notificationCategory=SESSION&hasConversation=true' +
        '&searchText=a%26b%20%231&notificationDisplayOrder=NEWEST_FIRST',
    ],
  ])('asks for %j with the token of the coach', (choices, query) => {
    const { http } = actingAsAthlete();
    TestBed.inject(CoachNotificationsService)
      .getCoachNotifications(...choices)
      .subscribe();

    const { request } = http.expectOne(() => true);
    expect(request.urlWithParams.split('?')[1]).toBe(query);
    expect(request.headers.get('Authorization')).toBe('Bearer coach-token');
  });
});

it('reads a conversation as the coach alone, whoever is on show beside it', () => {
  const { http, signInCoach, auth } = setUp();
  signInCoach();
  auth.enterCoachRunAs(ATHLETE, 'athlete-token');
  TestBed.inject(ConversationService).getConversation(7).subscribe();

  const { headers } = http.expectOne(({ url }) => url.endsWith('/7/conversation-messages')).request;
  expect([headers.get('Authorization'), headers.get('CoachRunAs')]).toEqual(['Bearer coach-token', null]);
});

describe('CoachService', () => {
  const moved = { ...COACH, city: 'Girona' };

  it.each([
    ['a profile', answer({ coachProfile: moved }), moved],
    ['a refusal', refusal('No.'), COACH],
    ['an answer without a profile', answer({}), COACH],
    ["another coach's profile", answer({ coachProfile: { ...moved, coachId: 6 } }), COACH],
  ])('caches what it should of %s', (_, given, cached) => {
    const { http, session } = actingAsAthlete();
    TestBed.inject(CoachService)
      .getCoachProfile()
      .subscribe({ error: () => undefined });

    const call = http.expectOne(({ url }) => url.endsWith('/profilebyemail'));
    expect(call.request.body).toEqual({ header: { accessToken: 'coach-token' }, body: { accessToken: 'coach-token' } });
    call.flush(given);
    expect(session.coach()).toEqual(cached);
  });

  it('keeps a saved profile, unless the coach has signed out meanwhile', async () => {
    const { http, session, auth } = actingAsAthlete();
    const save = () => {
      TestBed.inject(CoachService).saveCoachProfile(moved).subscribe();
      return http.expectOne(({ url }) => url.endsWith('/saveprofile'));
    };

    save().flush(answer(moved));
    expect(session.coach()).toEqual(moved);

    const late = save();
    auth.logout();
    late.flush(answer(moved));
    await vi.waitFor(() => expect(session.coach()).toEqual({}));
  });
});
