import { expect, it } from 'vitest';
import type { CoachListing, CoachPicture } from '#coaching/directory.records';
import { HELEN, WALTER } from '../account/further-people.ts';
import { athleteOf } from '../account/members.ts';
import { ADMIN, DANIEL, INES, MARTA, NORA, SAM } from '../account/people.ts';
import { subscriptionOf } from '../account/subscriptions.ts';
import { startBackend } from '../testing.ts';
import { inboxOf } from './coach-notifications.ts';
import { testimonialsFor } from './testimonials.ts';

const COACH = '/athletesvcs/athlete/coach';
const ASSIGN = '/athletesvcs/athlete/user/assigncoach';
const REFER = '/athletesvcs/onboard/user/save-referring-coach';

it('lists the coaches with their pictures, and without street or telephone', async () => {
  const { as, server } = await startBackend();
  const { payloadOf } = as(SAM.id);
  const search = (searchString: string, activeOnly: boolean) =>
    payloadOf<CoachListing[]>('POST', `${COACH}/onboardsearch?activeSubscriptionsOnly=${activeOnly}`, { searchString });
  expect([(await search('', false)).length, (await search('', true)).length]).toEqual([12, 11]);

  const daniel = await payloadOf<CoachListing>('POST', `${COACH}/profile`, { coachId: DANIEL.id });
  expect(await search('EL oka', true)).toEqual([daniel]);
  expect(daniel).toMatchObject({ halfIronFocus: 'true', halfMarathonFocus: 'true', city: 'Boulder' });
  expect(JSON.stringify(daniel)).not.toMatch(/555|Pearl/);
  const [picture] = await payloadOf<CoachPicture[]>('POST', `${COACH}/photos`, { coachId: DANIEL.id });
  for (const path of [picture!.medium!, daniel.profilePhoto!])
    expect((await server.inject(path)).body).toMatch(/^<svg/);
});

it('gives an athlete one active, listed coach, and tells the coach', async () => {
  const { as, context } = await startBackend();
  const statuses = [];
  for (const { id } of [INES, ADMIN, WALTER, HELEN, DANIEL]) {
    statuses.push((await as(SAM.id).send('POST', ASSIGN, { coachId: id })).statusCode);
  }
  expect(statuses).toEqual([404, 404, 409, 200, 409]);
  expect(inboxOf(context.store, HELEN.id)).toMatchObject([{ memberId: SAM.id, notificationType: 'ATHLETE_ASSIGNED' }]);
  const { level, broughtBy } = subscriptionOf(context.store, SAM.id);
  expect([level, broughtBy]).toEqual(['Premium', undefined]);
});

it('lets the athlete alone replace a referring coach, who then keeps no way in', async () => {
  const { as, context } = await startBackend();
  await as(NORA.id).payloadOf('POST', REFER, { referringCoachId: HELEN.id });
  const helenActing = as(NORA.id, HELEN.id);
  expect((await helenActing.send('POST', REFER, { referringCoachId: DANIEL.id })).statusCode).toBe(403);

  await as(NORA.id).payloadOf('POST', REFER, { referringCoachId: DANIEL.id });
  expect(athleteOf(context.store, NORA.id).coachId).toBe(DANIEL.id);
  expect(subscriptionOf(context.store, NORA.id).broughtBy).toBe(DANIEL.id);
  expect(inboxOf(context.store, HELEN.id)).toEqual([]);
  await expect(helenActing.payloadOf('GET', '/athletesvcs/athlete/user/profile')).rejects.toThrow('expired');
});

it("publishes the testimonial of a coach's own athlete after a day, as text and under the true name", async () => {
  const { as, context } = await startBackend();
  const write = async (author: ReturnType<typeof as>, message: string, coachId = DANIEL.id) =>
    (await author.send('POST', `${COACH}/updatetestimonial`, { message, coachId, athleteName: 'X', statusCode: 10 }))
      .statusCode;
  expect([
    await write(as(SAM.id), 'Good'),
    await write(as(SAM.id), 'Good', -1),
    await write(as(MARTA.id, DANIEL.id), 'Good'),
    await write(as(), ' '),
    await write(as(), 'a'.repeat(2001)),
    await write(as(), '<b>Good'),
  ]).toEqual([403, 403, 403, 400, 400, 200]);

  expect(await as(SAM.id).payloadOf('POST', `${COACH}/testimonials`, { coachId: DANIEL.id })).toHaveLength(5);
  expect(await as().payloadOf('POST', `${COACH}/testimonials`, { coachId: DANIEL.id })).toMatchObject([
    { statusCode: 30 },
    ...Array(5).fill({ statusCode: 10 }),
  ]);
  const tomorrow = new Date(context.now().getTime() + 24 * 3_600_000);
  const [newest] = testimonialsFor(SAM.id, { ...context, now: () => tomorrow }, DANIEL.id);
  expect(newest!.athleteName).toBe('Marta Rieger');
  expect(newest!.message).toMatch(/^&\S+;b&\S+;Good$/);
});

it("lets no athlete fill a coach's page with testimonials", async () => {
  const marta = (await startBackend()).as();
  const write = () => marta.send('POST', `${COACH}/updatetestimonial`, { message: 'Good', coachId: DANIEL.id });
  for (let count = 0; count < 10; count++) await write();
  expect((await write()).statusCode).toBe(400);
});
