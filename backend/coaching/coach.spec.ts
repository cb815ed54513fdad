import { describe, expect, it } from 'vitest';
import type { CoachNotificationPage } from '#coaching/coach-notification.records';
import type { CoachAthlete, CoachRacePlan } from '#coaching/coach.records';
import { addDays } from '#core/time/days';
import type { WeekWorkload } from '#schedule/schedule.records';
import { HELEN } from '../account/further-people.ts';
import { coaches, updateProfile } from '../account/members.ts';
import { DANIEL, INES, JONAS, MARTA, SAM, TOM } from '../account/people.ts';
import { sum } from '../kit/sum.ts';
import { startBackend } from '../testing.ts';
import { races } from '../schedule/season/races.ts';
import { sessions, sessionsBetween } from '../schedule/sessions.ts';
import { DEFAULT_DEMO_PASSWORD } from '../server.ts';
import { athletesOf } from './coach-athletes.ts';
import { notifyCoach } from './coach-notifications.ts';
import { openConversation } from '../notifications/conversations.ts';

const COACH = '/athletesvcs/athlete/coach';
const PORTAL = '/athletesvcs/coach/coach-notifications';

describe("a coach's athletes", () => {
  it('are found by name and by a race that several of them enter', async () => {
    const { as, context } = await startBackend();
    const race = {
      name: 'Canal 10K',
      day: '2026-08-02',
      priority: 'C',
      distanceId: 8,
      legs: [],
      location: 'Gent',
    } as const;
    for (const { id } of [MARTA, TOM, SAM]) context.store.put(races, { ...race, id, athleteId: id });
    const { payloadOf } = as(INES.id);
    const find = (filter: object) => payloadOf<CoachAthlete[]>('POST', `${COACH}/athletes`, filter);

    const plans = await payloadOf<CoachRacePlan[]>('GET', `${COACH}/${INES.id}/athlete-race-plans?brief=true`);
    const [plan, ...doubles] = plans.filter(({ racePlanName }) => racePlanName === race.name);
    expect(doubles).toEqual([]);
    expect(await find({ racePlanId: plan!.raceInstanceId })).toMatchObject([
      { athleteId: MARTA.id },
      { athleteId: TOM.id },
    ]);
    expect(await find({ athleteName: 'á RIE' })).toMatchObject([{ age: 36, weight: 137, dayOff: 'MONDAY' }]);
    updateProfile(context.store, TOM.id, { firstName: '', lastName: '' });
    expect(await find({ athleteName: TOM.email })).toMatchObject([{ athleteId: TOM.id }]);
    expect((await find({ pageNumber: 2 })).slice(0, 10)).toEqual(await find({ pageNumber: 1 }));
  });

  it.each([
    ['2026-03-16', 8],
    ['2026-04-27', 2],
    ['2026-05-11', 0],
  ])('who train since %s are shown with the mean of %i weeks, as on their own card', async (start, count) => {
    const { as, context } = await startBackend();
    for (const { id } of sessionsBetween(context.store, MARTA.id, '2026-03-16', addDays(start, -1)))
      context.store.remove(sessions, id);
    const mondays = ['05/04', '04/27', '04/20', '04/13', '04/06', '03/30', '03/23', '03/16'];
    const scores = await Promise.all(
      mondays.map(async (monday) => {
        const body = { weekStartDate: `${monday}/2026` };
        const path = '/athletesvcs/athlete/schedule/weekworkload';
        return (await as().payloadOf<{ weeks: [WeekWorkload] }>('POST', path, { body })).weeks[0].achievements;
      }),
    );
    expect(scores).toEqual(mondays.map((_, index) => (index < count ? expect.any(Number) : undefined)));

    const meanOf = (most: number) => {
      const scored = scores.slice(0, Math.min(most, count)).map(Number);
      return scored.length ? sum(scored) / scored.length : undefined;
    };
    const [marta] = await as(DANIEL.id).payloadOf<CoachAthlete[]>('POST', `${COACH}/athletes`, {
      athleteName: 'Marta',
    });
    const { tavrin7d, tavrin4w, tavrin8w } = marta!;
    expect([tavrin7d, tavrin4w, tavrin8w]).toEqual([1, 4, 8].map(meanOf));
  });

  it.each<[object, Partial<CoachAthlete>]>([
    [{ subscriptionStatusList: ['IN_TRAIL'] }, { subscriptionCurrentStatus: 'IN_TRAIL' }],
    [{ subscriptionLevel: 'Thalor Edition' }, { subscriptionName: 'Solvane' }],
    [{ subscriptionType: 'RunQor', supplementalSubscriptionLevelId: [] }, { subscriptionType: 'RunQor' }],
    [{ subscriptionLevel: null, supplementalSubscriptionLevelId: [2] }, { supplementalSubscriptionLevelId: 2 }],
  ])('are filtered by %j', async (filter, expected) => {
    const found = await (await startBackend()).as(DANIEL.id).payloadOf<object[]>('POST', `${COACH}/athletes`, filter);
    expect(found).not.toEqual([]);
    expect(found).toMatchObject(found.map(() => expected));
  });

  it('are out of reach of another coach, as their inbox and conversations are', async () => {
    const { as, context } = await startBackend();
    for (const [own, other] of [
      [DANIEL, HELEN],
      [HELEN, DANIEL],
    ] as const) {
      const { send, payloadOf } = as(other.id);
      const memberId = athletesOf(context.store, own.id)[0]!.id;
      const { notificationId } = notifyCoach(context, memberId, {
        notificationType: 'ATHLETE_ASSIGNED',
        notificationTitle: 'Sample',
      })!;
      const conversation = openConversation(context.store, memberId, own.id);
      const answers = [
        await send('POST', `${COACH}/proxylogin`, { body: { athleteId: memberId } }),
        await send('PATCH', `${PORTAL}/${memberId}/toggle/false`, {}),
        await send('PATCH', `${PORTAL}/${notificationId}/READ`, {}),
        await send('GET', `/athletesvcs/conversation/${conversation.id}/conversation-messages`),
      ];
      for (const { statusCode } of answers) expect([403, 404]).toContain(statusCode);
      const listed = await payloadOf<CoachAthlete[]>('POST', `${COACH}/athletes`, {});
      expect(listed.map(({ athleteId }) => athleteId)).not.toContain(memberId);
    }
  });
});

describe("a coach's account", () => {
  it('saves contact data, but neither a promotion nor another e-mail address', async () => {
    const { as, context } = await startBackend();
    const stored = context.store.get(coaches, INES.id)!;
    const save = (changes: object) =>
      as(INES.id).send('POST', `${COACH}/saveprofile`, { body: { ...stored, ...changes } });

    await save({ city: 'Porto', primaryCoachId: null, email: 'new@example.com' });
    expect((await save({ firstName: ' ' })).statusCode).toBe(400);
    const { coachProfile } = await as(INES.id).payloadOf<{ coachProfile: object }>(
      'POST',
      '/athletesvcs/athlete/user/profilebyemail',
      {},
    );
    expect(coachProfile).toEqual({ ...stored, city: 'Porto' });
  });

  it('keeps preferences within their range', async () => {
    const { send, payloadOf } = (await startBackend()).as(DANIEL.id);
    const path = '/athletesvcs/coach/coach-preferences';
    await send('POST', path, { landingPage: 'ATHLETES', numberOfWeeksToPresent: 3 });
    await send('POST', path, { landingPage: 'NOTIFICATIONS', numberOfWeeksToPresent: 4 });
    expect(await payloadOf('GET', path)).toEqual({ landingPage: 'ATHLETES', numberOfWeeksToPresent: 3 });
  });

  it('changes the password for one who knows the old one', async () => {
    const { send } = (await startBackend()).as(DANIEL.id);
    const change = async (oldPassword: string) => {
      const body = { oldPassword, newPassword: 'Cadence-90', newPasswordRepeat: 'Cadence-90' };
      return (await send('POST', `/athletesvcs/coach/${DANIEL.id}/change-password`, body)).statusCode;
    };
    expect([await change('Cadence-90'), await change(DEFAULT_DEMO_PASSWORD), await change('Cadence-90')]).toEqual([
      400, 200, 200,
    ]);
  });
});

describe("a coach's notifications", () => {
  it('tell of a race once, when it is six weeks away', async () => {
    const { as, context } = await startBackend();
    const [race] = context.store.ownedBy(races, MARTA.id);
    const rowsWithRaceOn = async (day: string) => {
      context.store.put(races, { ...race!, id: 1, name: 'Canal 10K', day });
      const answer = await as(INES.id).send('GET', `${PORTAL}?searchText=canal&pageNo=0&pageSize=50`);
      return answer.json<CoachNotificationPage>().totalElements;
    };
    expect([
      await rowsWithRaceOn('2026-06-25'),
      await rowsWithRaceOn('2026-06-24'),
      await rowsWithRaceOn('2026-06-24'),
    ]).toEqual([0, 1, 1]);
  });

  it('are filtered, paged, read, flagged, attached and switched off', async () => {
    const { as, context } = await startBackend();
    const { send, payloadOf } = as(DANIEL.id);
    const tell = (athleteId: number, notificationType: 'ATHLETE_ASSIGNED' | 'SESSION_COMPLETED') =>
      notifyCoach(context, athleteId, { notificationType, notificationTitle: 'Sample' })?.notificationId;
    const ids = async (query: string, paging = 'pageNo=0&pageSize=50') => {
      const page = (await send('GET', `${PORTAL}?searchText=sample&${paging}&${query}`)).json<CoachNotificationPage>();
      return page.result.map(({ notificationId }) => notificationId);
    };

    await payloadOf('PATCH', `${PORTAL}/${JONAS.id}/toggle/false`, {});
    const [first, second] = [
      tell(MARTA.id, 'ATHLETE_ASSIGNED'),
      tell(TOM.id, 'SESSION_COMPLETED'),
      tell(JONAS.id, 'SESSION_COMPLETED'),
    ];
    const { id } = openConversation(context.store, MARTA.id, DANIEL.id);
    await payloadOf('PATCH', `${PORTAL}/${first}/READ`, {});
    await payloadOf('PATCH', `${PORTAL}/${second}/flagged/true`, {});
    await payloadOf('POST', `${PORTAL}/${first}/conversation/${id}`, {});
    expect((await send('POST', `${PORTAL}/${second}/conversation/${id}`, {})).statusCode).toBe(400);

    expect(await ids('status=ALL&notificationDisplayOrder=NEWEST_FIRST')).toEqual([second, first]);
    expect(await ids('status=ALL', 'pageNo=1&pageSize=1')).toEqual([second]);
    for (const query of ['status=UNREAD', 'flagged=true', 'notificationCategory=SESSION'])
      expect(await ids(query)).toEqual([second]);
    expect(await ids('hasConversation=true')).toEqual([first]);

    await payloadOf('PATCH', `${PORTAL}/read`, {});
    expect(await ids('status=UNREAD')).toEqual([]);
  });
});
