import { expect, it, vi } from 'vitest';
import type { IdVerificationToken } from '#core/profile/account.records';
import { startBackend } from '../testing.ts';
import { DANIEL, MARTA, TOM } from './people.ts';

const pathOf = (id: number, step: string) => `/athletesvcs/athlete/profile/${id}/verification/${step}`;
const IDENTITY = { name: 'Marta Anna Rieger', dob: '1990-04-17', height: 171 };

it.each([
  [true, { status: 3, data: IDENTITY }],
  [false, { status: 4 }],
])('decides an application that passes (%s) after the time it has named', async (passes, result) => {
  const { as, server, context } = await startBackend();
  const state = async () => (await as().send('GET', pathOf(MARTA.id, 'initial'))).json();
  const { apiUrl, token } = (await as().send('POST', pathOf(MARTA.id, 'token'), {})).json<IdVerificationToken>();
  const handIn = () =>
    server.inject({ method: 'POST', url: `${apiUrl}/applications`, payload: { token, passes, ...IDENTITY } });
  const complete = `complete/${(await handIn()).json().applicationId}`;

  expect((await handIn()).statusCode).toBe(403);
  expect((await as(TOM.id).send('POST', pathOf(TOM.id, complete), {})).statusCode).toBe(404);
  expect((await as(MARTA.id, DANIEL.id).send('POST', pathOf(MARTA.id, complete), {})).statusCode).toBe(403);
  expect(await state()).toEqual({ enabled: true, status: 0 });

  const { timeout } = (await as().send('POST', pathOf(MARTA.id, complete), {})).json();
  expect(await state()).toEqual({ enabled: true, status: 2 });
  vi.spyOn(context, 'now').mockReturnValue(new Date(context.now().getTime() + timeout));
  await as().send('POST', pathOf(MARTA.id, complete), {});
  expect(await state()).toEqual({ enabled: true, ...result });
  expect((await as().send('POST', pathOf(MARTA.id, 'token'), {})).statusCode).toBe(409);
});
