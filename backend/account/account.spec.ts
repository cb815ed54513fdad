import { expect, it } from 'vitest';
import type { AccountContactRecord, SplitColumn } from '#core/profile/account.records';
import type { AthleteProfile } from '#core/profile/profile.records';
import { startBackend } from '../testing.ts';
import { athleteProfileOf, coaches, updateProfile } from './members.ts';
import { DANIEL, INES, MARTA, NORA, TOM } from './people.ts';

const ATHLETE = '/athletesvcs/athlete';

it('saves the editable fields of a profile and no others', async () => {
  const { as, context } = await startBackend();
  const before = athleteProfileOf(context.store, MARTA.id);
  const save = (changes: object) =>
    as().send('POST', `${ATHLETE}/user/saveprofile`, { body: { ...before, ...changes } });
  await save({
    weight: '60',
    dob: '4/7/1990',
    triathlonGoals: '',
    equalizedRunQor: 99,
    email: 'x@example.com',
    bikes: [],
  });
  expect((await save({ weight: 50, dayOff: 'never' })).statusCode).toBe(400);
  expect(athleteProfileOf(context.store, MARTA.id)).toEqual({
    ...before,
    weight: 60,
    bmi: 20.5,
    dob: '04/07/1990',
    triathlonGoals: undefined,
  });
});

it.each([
  [{ dob: '5/13/2010', height: 122, weight: 204.9, runStartDate: '5/13/2026' }, 200],
  [{ dob: '5/14/2010' }, 400],
  [{ runStartDate: '5/14/2026' }, 400],
  [{ height: 224 }, 400],
  [{ typicalRaceWeigth: 33 }, 400],
  [{ sleepHours: 8 }, 200],
])('judges what a profile save changes: %o', async (changes, status) => {
  const { as, context } = await startBackend();
  updateProfile(context.store, MARTA.id, { armSpan: 90 });
  const body = { ...athleteProfileOf(context.store, MARTA.id), ...changes };
  expect((await as().send('POST', `${ATHLETE}/user/saveprofile`, { body })).statusCode).toBe(status);
});

it('works the sport ages out from the start dates, whatever is sent', async () => {
  const marta = (await startBackend()).as();
  const body = { swimStartDate: '5/13/2022', bikeStartDate: '5/14/2025', runStartDate: '', bikeAge: 40, runAge: 3 };
  await marta.send('POST', `${ATHLETE}/user/saveprofile`, { body });
  const { athleteProfile } = await marta.payloadOf<{ athleteProfile: AthleteProfile }>(
    'GET',
    `${ATHLETE}/user/profile`,
  );
  expect([athleteProfile.swimAge, athleteProfile.bikeAge, athleteProfile.runAge]).toEqual([4, 0, undefined]);
});

it('keeps the contact record, or none of it when the address is taken', async () => {
  const marta = (await startBackend()).as();
  const read = () => marta.payloadOf<AccountContactRecord>('POST', `${ATHLETE}/sub/get`, { body: {} });
  const save = (body: object) => marta.send('POST', `${ATHLETE}/sub/updatecontactinfo`, { body });
  const edited = { ...(await read()), lastName: 'Berg', mobilePhone: '+49 761 1234', ngbId: 3 };
  await save(edited);
  await save({ ...edited, lastName: 'Other', email: TOM.email });
  expect(await read()).toMatchObject({ ...edited, accountAddress: { city: 'Freiburg', countryName: 'Germany' } });
});

it('lets the primary coach save contact data but no new address, and a secondary coach only see the town', async () => {
  const { as } = await startBackend();
  const read = (coachId: number) =>
    as(MARTA.id, coachId).payloadOf<AccountContactRecord>('POST', `${ATHLETE}/sub/get`, { body: {} });
  const record = await read(DANIEL.id);
  const town = { city: 'Freiburg', state: 'BW', countryCode: 'DE', countryName: 'Germany' };
  expect(record).toMatchObject({ mobilePhone: expect.stringMatching(/\d/), accountAddress: town });
  expect(await read(INES.id)).toEqual({ accountAddress: town });

  const save = async (coachId: number, changes: object) =>
    (await as(MARTA.id, coachId).send('POST', `${ATHLETE}/sub/updatecontactinfo`, { body: { ...record, ...changes } }))
      .statusCode;
  expect(await save(DANIEL.id, { mobilePhone: '1' })).toBe(200);
  expect(await save(DANIEL.id, { email: 'mine@example.com' })).toBe(403);
  expect(await save(INES.id, { mobilePhone: '2' })).toBe(403);
});

it.each([
  ['onboard/user/save-basic-info', { firstName: 'Mia', lastName: 'Rieger', country: 'DE' }, 403],
  ['onboard/user/save-basic-profile', { firstName: 'Mia', lastName: 'Rieger' }, 403],
  ['onboard/user/save-basic-profile', { paymentDetails: { city: 'Leipzig', country: 'DE' } }, 403],
  ['athlete/user/saveprofile', { lastName: 'Roth' }, 403],
  ['athlete/user/saveprofile', { defaultLanguageCode: 'es' }, 403],
  ['athlete/user/saveprofile', { firstName: 'Marta', lastName: 'Rieger', defaultLanguageCode: 'en', weight: 63 }, 200],
])('keeps a secondary coach from the contact data in %s with %j', async (path, body, status) => {
  const { as } = await startBackend();
  const save = async (coachId: number) =>
    (await as(MARTA.id, coachId).send('POST', `/athletesvcs/${path}`, { body })).statusCode;
  expect([await save(INES.id), await save(DANIEL.id)]).toEqual([status, 200]);
});

it('keeps the long-session details for each athlete', async () => {
  const { as } = await startBackend();
  const path = `${ATHLETE}/profile/long-session-details`;
  await as().send('POST', path, { bike: { minutes: 210 } });
  expect((await as().send('GET', path)).json()).toEqual({ bike: { minutes: 210 } });
  expect((await as(TOM.id).send('GET', path)).json()).toEqual({});
});

it('keeps the order of the split columns per discipline', async () => {
  const marta = (await startBackend()).as();
  const path = `${ATHLETE}/member-splits-preferences`;
  const shown = async (discipline: string) =>
    (await marta.send('GET', `${path}/${discipline}`)).json<SplitColumn[]>().filter((column) => column.displayStatus);
  await marta.send('POST', `${path}/RUN`, [
    { activitySplitsColumnsId: 1, displayOrder: 2 },
    { activitySplitsColumnsId: 4, displayOrder: 1 },
  ]);
  expect(await shown('RUN')).toMatchObject([
    { parameter: 'time', displayOrder: 2 },
    { parameter: 'distance', displayOrder: 1 },
  ]);
  expect([(await shown('BIKE')).length, (await shown('STRENGTH')).length]).toEqual([13, 0]);
});

it.each([
  [MARTA, { bikeToRunKorvids: 1, bikeToRunSportAge: -1, bikeToRunFthr: 0, bikeToRunFactorOverall: 1 }],
  [NORA, { bikeToRunKorvids: 0, bikeToRunSportAge: 0, bikeToRunFthr: 0, bikeToRunFactorOverall: 0 }],
])('weighs bike against run for $firstName', async ({ id }, expected) => {
  const factors = await (await startBackend()).as(id).payloadOf('POST', `${ATHLETE}/dash/bottomsection`, { body: {} });
  expect(factors).toEqual(expected);
});

it('takes a bare upload as the caller’s picture', async () => {
  const { as } = await startBackend();
  const images = '/athletesvcs/file/image/member';
  const image = Buffer.from('ffd8ff00', 'hex');
  const payload = new FormData();
  payload.set('file', new Blob([new Uint8Array(image)]), 'me.jpg');
  await as().send('POST', `${images}/upload`, payload);
  expect((await as().send('GET', `${images}/${MARTA.id}`)).rawPayload).toEqual(image);
});

it('takes images only as photos, of athletes and of coaches', async () => {
  const { server, as, context } = await startBackend();
  const image = Buffer.from('89504e470d0a1a0a0000', 'hex');
  async function upload(memberId: number, bytes: Buffer, userId = memberId) {
    const payload = new FormData();
    payload.set('file', new Blob([new Uint8Array(bytes)], { type: 'image/png' }), 'me.png');
    payload.set('uploadMetaData', JSON.stringify({ body: { userId, photoType: 'profile' } }));
    return (await as(memberId).send('POST', '/dipsvc/file/photo/receive', payload)).statusCode;
  }
  const photo = () => as().send('GET', `/athletesvcs/file/image/member/${MARTA.id}?imageType=small`);

  expect([await upload(MARTA.id, Buffer.from('<svg onload="">')), await upload(DANIEL.id, image, MARTA.id)]).toEqual([
    415, 403,
  ]);
  expect((await photo()).statusCode).toBe(204);
  await upload(MARTA.id, image);
  expect((await photo()).rawPayload).toEqual(image);

  await upload(DANIEL.id, image);
  const address = context.store.get(coaches, DANIEL.id)!.profilePhotoSmall!;
  expect((await server.inject(address)).headers['content-type']).toBe('image/png');
  expect((await server.inject(`${address}0`)).statusCode).toBe(404);
});
