import { describe, expect, it, vi } from 'vitest';
import type { MemberNotification, MondayMotivationVideo } from '#gamification/notification.records';
import type { MemberFeaturePerkList } from '#gamification/perk.records';
import type { WeeklyXpBonusDetails, XpScore } from '#gamification/xp.records';
import { DANIEL, JONAS, LUCIA, MARTA, NORA, PRIYA, SAM, TOM } from '../account/people.ts';
import { startBackend } from '../testing.ts';
import { notify } from '../notifications/notifications.ts';
import { sessions, sessionsBetween } from '../schedule/sessions.ts';
import { levelOf, rankOf } from './levels.ts';
import { bonusesOf, earnsXp, type SessionPoints } from './points.ts';

const NOTIFICATIONS = '/athletesvcs/athlete/member-notifications';
const PERKS = '/athletesvcs/member-feature-perk/';

async function athlete({ id } = MARTA) {
  const backend = await startBackend();
  const { store } = backend.context;
  const member = backend.as(id);
  return {
    ...backend,
    ...member,
    score: (query = 'startDate=2026-05-11&endDate=2026-05-17') =>
      member.payloadOf<XpScore>('GET', `/athletesvcs/athlete/sessions/xp-score?${query}`),
    async unread(type?: string) {
      const all = await member.payloadOf<MemberNotification[]>('GET', NOTIFICATIONS);
      return all.filter((one) => one.notificationStatus === 'UNREAD' && (!type || one.notificationType === type));
    },
    completeNext(score: number) {
      const session = sessionsBetween(store, id, '2026-05-13', '2026-05-17').find(
        (one) => earnsXp(one) && !one.completion,
      )!;
      store.put(sessions, {
        ...session,
        completion: { seconds: 1, measure: 'HR', zoneSeconds: [], fitness: { kilograms: 60 }, stress: 1, score },
      });
      return session;
    },
  };
}

describe('the rules', () => {
  it.each([
    [99, 1, 'COPPER'],
    [100, 2, 'COPPER'],
    [2700, 10, 'BRONZE'],
    [500_000, 140, 'DOUBLE_DIAMOND'],
  ])('%i points are level %i, %s', (points, level, rank) => {
    expect([levelOf(points), rankOf(levelOf(points))]).toEqual([level, rank]);
  });

  // Each session is written as "discipline maxXp score day-in-May", such as "bike 90 100 11".
  it.each([
    ['bike 90 99 11', ''],
    [
      'bike 90 100 11, run 80 100 12, run 70 100 13, bike 60 100 14',
      'BONUS_UNICORN 5, BONUS_PEGASUS 10, BONUS_PEGACORN 20',
    ],
    ['run 30 100 11, run 80 0 12, run 70 100 13', 'PONICORN 0, BONUS_UNICORN 5'],
    ['swim 50 100 11, bike 90 100 12, swim 40 100 13', 'BONUS_NARWHAL 5, BONUS_UNICORN 5, BONUS_NARWHAL 10'],
    ['bike 90 100 17, bike 90 100 18', 'BONUS_UNICORN 5, BONUS_UNICORN 5'],
  ])('%s earns "%s"', (week, expected) => {
    const done = week.split(', ').map((line, sessionId) => {
      const [sessionType, maxXp, score, date] = line.split(' ');
      return {
        sessionId,
        sessionType,
        maxXp: Number(maxXp),
        score: Number(score),
        date: `2026-05-${date}`,
      } as SessionPoints;
    });
    expect(
      bonusesOf(done)
        .map(({ type, points }) => `${type} ${points}`)
        .join(', '),
    ).toBe(expected);
  });
});

describe('points and announcements', () => {
  it('leaves no pop-up pending in the seed', async () => {
    const { as } = await startBackend();
    for (const { id } of [MARTA, TOM, LUCIA, JONAS, PRIYA, SAM, NORA]) {
      const all = await as(id).payloadOf<MemberNotification[]>('GET', NOTIFICATIONS);
      expect(all.filter(({ notificationType }) => /XP|MONDAY/.test(notificationType))).toEqual([]);
    }
  });

  it('counts a completed session for its day, its week and the total', async () => {
    const marta = await athlete();
    const before = await marta.score();
    const { id, day } = marta.completeNext(50);

    const after = await marta.score(`startDate=${day}`);
    const { attainedXp, maxXp } = after.dayScore!.sessionXp!.find(({ sessionId }) => sessionId === id)!;
    expect(attainedXp).toBeGreaterThan(0);
    expect(attainedXp).toBe(Math.round(maxXp / 2));
    expect(after.tillDateAttainedXp).toBe(before.tillDateAttainedXp + attainedXp);
    expect(after.week.map((week) => week.attained_xp)).toEqual([before.week[0]!.attained_xp + attainedXp]);
    expect(await marta.unread('XP_LEVEL_UP')).toEqual([]);
    expect((await marta.score('startDate=2026-05-10&endDate=2026-05-18')).week).toHaveLength(3);
  });

  it('announces a level and a bonus once, also when the session is undone and done again', async () => {
    const sam = await athlete(SAM);
    const { levelNumber } = await sam.score();
    const session = sam.completeNext(100);
    const announced = await sam.unread();
    expect(announced.slice(-2)).toMatchObject([
      { notificationData: { xpLeveledUp: levelNumber + 1 } },
      { notificationType: 'TAVRIN_XP_BONUS' },
    ]);
    const week = await sam.payloadOf<WeeklyXpBonusDetails>(
      'GET',
      '/athletesvcs/xp-details/weekly-bonus-details?dateOfWeek=2026-05-11',
    );
    expect(week.xpBonuses.at(-1)).toMatchObject({
      earnedType: announced.at(-1)!.notificationData.bonusType,
      earnedDate: session.day,
    });

    sam.context.store.put(sessions, session);
    await sam.unread();
    sam.completeNext(100);
    expect(await sam.unread()).toEqual(announced);
  });

  it("announces each new week's video in place of an unseen one, and has none for weeks to come", async () => {
    const marta = await athlete();
    marta.context.now = () => new Date('2026-05-17T20:00Z');
    const path = '/athletesvcs/monday-motivational-videos?mondayDates=2026-05-11,2026-05-12,2026-05-18';
    expect(await marta.payloadOf<MondayMotivationVideo[]>('GET', path)).toMatchObject([{ mondayDate: '2026-05-11' }]);

    for (const mondayDate of ['2026-05-18', '2026-05-25']) {
      marta.context.today = () => mondayDate;
      expect(await marta.unread('MONDAY_MOTIVATIONAL_VIDEO')).toMatchObject([{ notificationData: { mondayDate } }]);
    }
  });

  it('lists the latest of each kind, and what is unread', async () => {
    const sam = await athlete(SAM);
    const add = (notificationStatus: 'READ' | 'UNREAD') =>
      notify(sam.context, SAM.id, { notificationType: 'XP_LEVEL_UP', notificationStatus, notificationData: {} });
    const [unread, , latest] = [add('UNREAD'), add('READ'), add('READ')];
    const listed = await sam.payloadOf<MemberNotification[]>('GET', NOTIFICATIONS);
    expect(listed.filter(({ notificationType }) => notificationType === 'XP_LEVEL_UP')).toEqual([unread, latest]);
  });

  it('marks one\'s own notifications read, and with "all" the coach\'s alone', async () => {
    const sam = await athlete(SAM);
    const note = notify(sam.context, SAM.id, { notificationType: 'SESSION_COACH_NOTE', notificationData: {} });
    const page = await sam.payloadOf('GET', `${NOTIFICATIONS}/all?pageSize=200&notificationTypes=SESSION_COACH_NOTE`);
    expect(page).toEqual({ result: [note] });

    await sam.payloadOf('POST', `${NOTIFICATIONS}/all/mark-as-read`, {});
    const left = await sam.unread();
    expect(left).toMatchObject([{ notificationType: 'ABOUT_THALOR' }]);

    const path = `${NOTIFICATIONS}/${left[0]!.notificationId}/mark-as-read`;
    expect((await sam.as(MARTA.id).send('POST', path, {})).statusCode).toBe(404);
    await sam.payloadOf('POST', path, {});
    expect(await sam.unread()).toEqual([]);
  });
});

it('spends one unlock on a perk that is open to the athlete', async () => {
  const marta = await athlete();
  const unlock = async (type: string) =>
    (await marta.send('POST', `${PERKS}${MARTA.id}/${type}/unlock`, { header: {} })).statusCode;
  const available = async () =>
    (await marta.send('GET', PERKS)).json<MemberFeaturePerkList>().featurePerkUnlocksAvailable;

  expect(await available()).toBe(1);
  for (const closed of ['KORVID_STORE_DISCOUNT_15', 'KORVID_GEAR_DIAMOND', 'GENOVARA'])
    expect(await unlock(closed)).toBe(400);
  expect(await unlock('KORVID_STORE_DISCOUNT_10')).toBe(200);
  expect(await available()).toBe(0);
  expect((await marta.send('GET', `${PERKS}${MARTA.id}/KORVID_STORE_DISCOUNT_15`)).json()).toMatchObject({
    memberFeaturePerkStatus: 'LOCKED',
  });
  expect(await unlock('KORVID_STORE_DISCOUNT_15')).toBe(400);
});

it('lets an acting coach unlock features at no cost, and neither discounts nor gear', async () => {
  const { as } = await startBackend();
  const [priya, daniel] = [as(PRIYA.id), as(PRIYA.id, DANIEL.id)];
  const unlock = async ({ send }: typeof priya, type: string) =>
    (await send('POST', `${PERKS}${PRIYA.id}/${type}/unlock`, { header: {} })).statusCode;

  expect(await unlock(daniel, 'KORVID_STORE_DISCOUNT_5')).toBe(403);
  expect(await unlock(daniel, 'KORVID_GEAR_BRONZE')).toBe(403);
  expect(await unlock(daniel, 'GENOVARA')).toBe(200);
  const own = [];
  for (const type of ['STORE_DISCOUNT_5', 'STORE_DISCOUNT_10', 'STORE_DISCOUNT_15', 'GEAR_BRONZE']) {
    own.push(await unlock(priya, `KORVID_${type}`));
  }
  expect(own).toEqual([200, 200, 200, 200]);
  expect(await unlock(priya, 'SWIM_FORM_ANALYSIS')).toBe(400);
  expect(await unlock(daniel, 'SWIM_FORM_ANALYSIS')).toBe(200);
});

it('sends the mail that unlocked gear promises', async () => {
  const marta = await athlete();
  const sendMail = vi.spyOn(marta.context, 'sendMail');
  await marta.send('POST', `${PERKS}${MARTA.id}/KORVID_GEAR_SILVER/unlock`, { header: {} });
  expect(sendMail.mock.calls).toMatchObject([[{ to: MARTA.email, subject: 'Your Silver Gear is waiting' }]]);
});
