import { expect, it } from 'vitest';
import type { AccountContactRecord, SplitColumn } from '#core/profile/account.records';
import type { Bike } from '#core/profile/profile.records';
import { startBackend } from '../testing.ts';
import { athleteProfileOf, coaches } from './members.ts';
import { DANIEL, MARTA, NORA, TOM } from './people.ts';

const ATHLETE = '/athletesvcs/athlete';

it('saves the editable fields of a profile and no others', async () => {
  const { as, context } = await startBackend();
  const before = athleteProfileOf(context.store, MARTA.id);
  const save = (changes: object) =>
    as().send('POST', `${ATHLETE}/user/saveprofile`, { body: { ...before, ...changes } });
  await save({
    weight: '60',
    dob: '3/5/1991',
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
    dob: '03/05/1991',
    triathlonGoals: undefined,
  });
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

it('keeps one primary bike, and each athlete to their own', async () => {
  const { as, context } = await startBackend();
  const bikes = () => athleteProfileOf(context.store, MARTA.id).bikes!;
  const path = `${ATHLETE}/${MARTA.id}/bikes`;
  const { id } = (await as().send('POST', path, { bikeName: 'Gravel', defaultTrainingBike: true })).json<Bike>();
  await as().send('POST', `${path}/${id}/activate?active=false`, {});
  expect(bikes().filter((bike) => bike.defaultTrainingBike)).toMatchObject([{ bikeId: id, active: false }]);
  expect((await as().send('POST', path, { bikeName: 'Gravel' })).statusCode).toBe(409);
  expect((await as(TOM.id).send('POST', `${ATHLETE}/${TOM.id}/bikes`, { id, bikeName: 'Mine' })).statusCode).toBe(404);

  await as().send('DELETE', `${path}/${id}`);
  expect(bikes().map(({ bikeName }) => bikeName)).toEqual(['Road bike', 'Time trial bike']);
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
  [MARTA, { bikeToRunKorvids: 1, bikeToRunSportAge: -1, bikeToRunFthr: 0, bikeToRunFactorOverall: 0 }],
  [NORA, { bikeToRunKorvids: 0, bikeToRunSportAge: 0, bikeToRunFthr: 0, bikeToRunFactorOverall: 0 }],
])('weighs bike against run for $firstName', async ({ id }, expected) => {
  const factors = await (await startBackend()).as(id).payloadOf('POST', `${ATHLETE}/dash/bottomsection`, { body: {} });
  expect(factors).toEqual(expected);
});

it('takes a bare upload as the caller’s picture, and lets nobody else remove it', async () => {
  const { as } = await startBackend();
  const [images, image] = ['/athletesvcs/file/image/member', Buffer.from('ffd8ff00', 'hex')];
  const payload = new FormData();
  payload.set('file', new Blob([new Uint8Array(image)]), 'me.jpg');
  await as().send('POST', `${images}/upload`, payload);

  expect((await as(DANIEL.id).send('DELETE', `${images}/${MARTA.id}`)).statusCode).toBe(403);
  expect((await as().send('GET', `${images}/${MARTA.id}`)).rawPayload).toEqual(image);
  await as().send('DELETE', `${images}/${MARTA.id}`);
  expect((await as().send('GET', `${images}/${MARTA.id}`)).statusCode).toBe(204);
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
