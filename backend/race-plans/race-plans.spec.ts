import { expect, it } from 'vitest';
import { MARTA, TOM } from '../account/people.ts';
import { startBackend } from '../testing.ts';
import { races } from '../schedule/season/races.ts';

const BASE = '/athletesvcs/athlete/vantrix';

it("keeps a race's plan and copies its nutrition, for its own athlete only", async () => {
  const { as, context } = await startBackend();
  const race = { athleteId: MARTA.id, day: '2027-06-06', priority: 'B', distanceId: 1, location: 'Lake' } as const;
  context.store.put(races, { ...race, legs: [], id: 9001, name: 'First' });
  context.store.put(races, { ...race, legs: [], id: 9002, name: 'Second' });
  const { payloadOf, send } = as(MARTA.id);
  const importing = { body: { fromRaceId: 9001, toRaceId: 9002 } };

  expect((await send('POST', `${BASE}/importnutrition`, importing)).statusCode).toBe(400);
  await payloadOf('POST', `${BASE}/save`, { body: { raceId: 9001, nutrition: { gels: 4 } } });
  await payloadOf('PATCH', `${BASE}/update`, { body: { raceId: 9001, goal: '1:10' } });
  await payloadOf('POST', `${BASE}/importnutrition`, importing);

  expect(await payloadOf('POST', `${BASE}/getnutrition`, { body: { raceId: 9002 } })).toEqual({ gels: 4 });
  expect(await payloadOf('POST', `${BASE}/lookupdetails`, { body: { raceId: 9001 } })).toMatchObject({
    raceName: 'First',
    goal: '1:10',
  });
  const add = (name: string) => send('PATCH', `${BASE}/update`, { raceId: 9001, [name]: 'x'.repeat(150_000) });
  expect([(await add('one')).statusCode, (await add('two')).statusCode]).toEqual([200, 400]);
  expect((await as(TOM.id).send('POST', `${BASE}/lookupdetails`, { body: { raceId: 9001 } })).statusCode).toBe(404);
});
