import { expect, it } from 'vitest';
import type { AddDeviceResult, DeviceConnection } from '#core/profile/account.records';
import { MARTA, TOM } from '../account/people.ts';
import { startBackend } from '../testing.ts';

const DEVICE = '/athletesvcs/athlete/device';
const PRIMARY = '/athletesvcs/athlete/member-device-preferences';

it('connects a platform for the member who began, once, and returns to this site only', async () => {
  const { server, as } = await startBackend();
  const { stravaUrl, client_id } = (await as().send('GET', `${DEVICE}/requestToken/4`)).json();
  const sentBack = await server.inject(
    `${stravaUrl}?client_id=${client_id}&state=stravaAdd&redirect_uri=https://elsewhere.example/user/devices`,
  );
  const back = new URL(sentBack.headers.location!);
  expect([back.origin + back.pathname, back.searchParams.get('state')]).toEqual([
    'http://localhost/user/devices',
    'stravaAdd',
  ]);

  const end = (memberId: number) =>
    as(memberId).send('POST', `${DEVICE}/addDevice`, { body: { deviceId: 4, code: back.searchParams.get('code') } });
  expect((await end(TOM.id)).statusCode).toBe(400);
  const result: AddDeviceResult = (await end(MARTA.id)).json().body.response;
  expect(result.defaultDevices).toContainEqual({ segmentType: 'RUN', vendorName: 'Garmin' });
  expect((await end(MARTA.id)).statusCode).toBe(400);

  const connections = await as().payloadOf<DeviceConnection[]>('POST', `${DEVICE}/devices`, { body: {} });
  expect(connections.at(-1)).toMatchObject({ vendor: { name: 'Strava' }, devices: [{ id: result.newlyGeneratedId }] });
});

it('has only a connected device of the member as the primary one', async () => {
  const { as } = await startBackend();
  const connections = await as().payloadOf<DeviceConnection[]>('POST', `${DEVICE}/devices`, { body: {} });
  const [watch, trainer] = connections.map(({ devices }) => devices[0]!.id);
  const primary = async () => (await as().send('GET', `${PRIMARY}/BIKE`)).json();
  expect((await as(TOM.id).send('POST', `${PRIMARY}/BIKE?defaultDeviceId=${trainer}`, {})).statusCode).toBe(404);

  await as().payloadOf('POST', PRIMARY, { segmentDevices: [{ deviceId: trainer, segmentType: 'BIKE' }] });
  expect(await primary()).toEqual({ BIKE: trainer });
  await as().payloadOf('POST', `${DEVICE}/disconnect`, { body: { vendorId: connections[1]!.vendor.id } });
  expect(await primary()).toEqual({ BIKE: watch });
});

it('neither takes nor falls back on a source that does not record the discipline', async () => {
  const { send, payloadOf } = (await startBackend()).as();
  const [garmin, zwift] = await payloadOf<DeviceConnection[]>('POST', `${DEVICE}/devices`, { body: {} });
  expect((await send('POST', `${PRIMARY}/SWIM?defaultDeviceId=${zwift!.devices[0]!.id}`, {})).statusCode).toBe(400);
  await payloadOf('POST', `${DEVICE}/disconnect`, { body: { vendorId: garmin!.vendor.id } });
  expect((await send('GET', `${PRIMARY}/SWIM`)).json()).toEqual({});
});
