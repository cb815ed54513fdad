import { expect, it } from 'vitest';
import type { FitProfile } from '#schedule/schedule.records';
import { MARTA, TOM } from '../account/people.ts';
import { startBackend } from '../testing.ts';

const PATH = `/athletesvcs/athlete/fit-profile/${MARTA.id}`;

it('keeps a user name that is well formed and free', async () => {
  const marta = (await startBackend()).as();
  const statuses = [];
  for (const name of ['short', 'a%2Fb%3Fcdef', `TOM_${TOM.id}`, 'fast_marta']) {
    statuses.push((await marta.send('PUT', `${PATH}/${name}`, { header: {} })).statusCode);
  }
  expect(statuses).toEqual([400, 400, 409, 200]);
  const profile = (await marta.send('GET', PATH)).json<FitProfile>();
  expect(profile.userName).toBe('fast_marta');
  expect(profile.xpTotal).toBeGreaterThan(profile.xpSeason!);
});
