import { expect, it } from 'vitest';
import type { Bike, BikeCdaMatrix } from '#core/profile/profile.records';
import { startBackend } from '../testing.ts';
import { MARTA, TOM } from './people.ts';

const ATHLETE = '/athletesvcs/athlete';
const BIKES = `${ATHLETE}/${MARTA.id}/bikes`;

async function start() {
  const { as } = await startBackend();
  const bikes = async () => (await as().send('GET', BIKES)).json<Bike[]>();
  const named = async (name: string) => (await bikes()).find(({ bikeName }) => bikeName === name)!;
  const drag = async (request: object, { id } = MARTA) =>
    (await as(id).send('POST', `${ATHLETE}/${id}/compute-bike-cda`, request)).json<
      Record<keyof BikeCdaMatrix, number>
    >();
  return { as, bikes, named, drag };
}

it('keeps one primary bike, which is active, and each athlete to their own', async () => {
  const { as, bikes, named } = await start();
  const winter = await named('Winter bike');
  await as().send('POST', BIKES, { ...winter, defaultTrainingBike: true, legacy: true });
  expect((await as().send('POST', `${BIKES}/${winter.id}/activate?active=false`, {})).statusCode).toBe(400);
  expect((await bikes()).filter((bike) => bike.defaultTrainingBike || bike.bikeActive)).toMatchObject([
    { bikeId: winter.id, active: true },
  ]);
  expect(await named('Winter bike')).not.toHaveProperty('legacy');

  const asToms = { ...winter, memberId: TOM.id };
  expect((await as(TOM.id).send('POST', `${ATHLETE}/${TOM.id}/bikes`, asToms)).statusCode).toBe(404);
  await as().send('DELETE', `${BIKES}/${winter.id}`);
  expect(await named('Winter bike')).toBeUndefined();
});

it('refuses what the editor would not send', async () => {
  const { as, bikes, named } = await start();
  const [before, road] = [await bikes(), await named('Road bike')];
  const faults = [
    { bikeName: 'Winter bike' },
    { bikeHelmetId: 99 },
    { bikeWeight: 13.6 },
    { bikeYear: 2027 },
    { manualMatrix: { ...road.manualMatrix, climbingCdaYaw20: -0.3 } },
    { manualMatrix: { ...road.manualMatrix, baseCda: null } },
    await named('Steel frame'),
  ];
  for (const fault of faults) {
    expect((await as().send('POST', BIKES, { ...road, ...fault })).statusCode).toBeGreaterThanOrEqual(400);
  }
  expect(await bikes()).toEqual(before);
});

it('works the drag out from rider, position and wheels', async () => {
  const { drag } = await start();
  const [usual, deep] = [await drag({}), await drag({ bikeFrontWheelTypeId: 4, bikeRearWheelTypeId: 5 })];
  expect((await drag({ bikeStandardPositionId: 6 })).baseCda).toBeLessThan(usual.baseCda);
  expect((await drag({}, TOM)).baseCda).toBeGreaterThan(usual.baseCda);
  expect(deep.standardCdaYaw10).toBeLessThan(deep.standardCdaYaw0);
  expect(usual.climbingCdaYaw5).toBeGreaterThan(usual.standardCdaYaw5);
  expect((await drag({ bikeTireTypeId: 1, bikeTubeTypeId: 2 })).crr).toBeLessThan(usual.crr);
});

it('scales the whole matrix to a typed drag area, also beyond what may be typed', async () => {
  const { drag } = await start();
  const [usual, scaled] = [await drag({}), await drag({ cda: 0.6 })];
  expect(scaled).toMatchObject({ baseCda: 0.6, standardCdaYaw0: 0.6 });
  expect(scaled.climbingCdaYaw20 / usual.climbingCdaYaw20).toBeCloseTo(0.6 / usual.baseCda, 2);
  expect(scaled.climbingCdaYaw20).toBeGreaterThan(0.6);
});
