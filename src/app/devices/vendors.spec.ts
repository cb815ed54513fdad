import type { DeviceConnection } from '#core/profile/account.records';
import { sourcesFor, vendorNamed } from './vendors';

it.each([
  ['trainer_road', 'trainerroad'],
  ['trainerRoad', 'trainerroad'],
  ['Under Armour', 'mapmyride'],
  ['FORM', 'formswim'],
  ['appleWatch', 'applewatch'],
  ['Garmin Health', 'garminhealth'],
  ['twentythreeandme', undefined],
  [null, undefined],
])('knows the vendor %s as %s', (spelling, key) => expect(vendorNamed(spelling)?.key).toBe(key));

it.each([
  ['SWIM', true, 'garmin formswim'],
  ['BIKE', true, 'garmin trainerroad fulgaz zwift'],
  ['RUN', false, 'garmin trainerroad fitbit'],
] as const)('offers the sources of %s, with Zwift on: %s', (segment, isZwiftOn, keys) => {
  const names = ['Zwift', 'FORM', 'Fitbit', 'FulGaz', 'Fuelin', 'trainer_road', 'GarminHealth', 'Garmin'];
  const connections: DeviceConnection[] = [
    ...names.map((name, id) => ({ vendor: { id, name }, devices: [{ id, permissions: [] }] })),
    { vendor: { id: 2, name: 'Polar' }, devices: [] },
  ];
  expect(sourcesFor(segment, connections, isZwiftOn).map(({ vendor }) => vendor.key)).toEqual(keys.split(' '));
});
