import { expect, it } from 'vitest';
import type { DeviceConnection } from '#core/profile/account.records';
import { TOM } from '../account/people.ts';
import { startBackend } from '../testing.ts';

const DEVICE = '/athletesvcs/athlete/device';
const PRIMARY = '/athletesvcs/athlete/member-device-preferences';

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
  const again = await as().send('POST', `${DEVICE}/disconnect`, { body: { vendorId: connections[1]!.vendor.id } });
  expect(again.statusCode).toBe(404);
});

it('neither takes nor falls back on a source that does not record the discipline', async () => {
  const { send, payloadOf } = (await startBackend()).as();
  const [garmin, zwift] = await payloadOf<DeviceConnection[]>('POST', `${DEVICE}/devices`, { body: {} });
  expect((await send('POST', `${PRIMARY}/SWIM?defaultDeviceId=${zwift!.devices[0]!.id}`, {})).statusCode).toBe(400);
  await payloadOf('POST', `${DEVICE}/disconnect`, { body: { vendorId: garmin!.vendor.id } });
  expect((await send('GET', `${PRIMARY}/SWIM`)).json()).toEqual({});
});
