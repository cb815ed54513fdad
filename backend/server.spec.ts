import { expect, it } from 'vitest';
import { accountOf } from './account/members.ts';
import { DANIEL, MARTA, PRIYA, SAM, TOM } from './account/people.ts';
import { seededStore, TEST_TIME } from './test-store.ts';
import { startBackend } from './testing.ts';
import { build } from './server.ts';
import { issueToken } from './sign-in/tokens.ts';

const SECURITY = '/athletesvcs/member/security';

it.each([
  ['an athlete naming herself', MARTA.id, `${SECURITY}?athleteId=${MARTA.id}`, 200],
  ['an athlete naming another', MARTA.id, `${SECURITY}?memberId=${TOM.id}`, 403],
  ['an athlete naming a foreign coach', SAM.id, `${SECURITY}?coachId=${DANIEL.id}`, 403],
  ['a coach naming his athlete', DANIEL.id, `${SECURITY}?athleteId=${TOM.id}`, 200],
  ['a coach naming a stranger', DANIEL.id, `${SECURITY}?athleteId=${SAM.id}`, 403],
  ['a coach on an athlete’s request', DANIEL.id, '/athletesvcs/athlete/user/profile', 403],
  ['an unknown path', MARTA.id, '/athletesvcs/nothing', 404],
])('answers %s', async (_name, memberId, url, status) => {
  const answer = await (await startBackend()).as(memberId).send('GET', url);
  expect([answer.statusCode, answer.json().header.status]).toEqual([status, status === 200 ? 'success' : 'error']);
});

it('checks the ids inside an envelope too', async () => {
  const answer = await (
    await startBackend()
  )
    .as()
    .send('POST', SECURITY, { header: {}, body: [{ athleteId: TOM.id }] });
  expect(answer.statusCode).toBe(403);
});

it('keeps a member’s answers out of the browser’s cache', async () => {
  const answer = await (await startBackend()).as().send('GET', SECURITY);
  expect(answer.headers['cache-control']).toBe('no-store');
});

it('lets no coach agree in an athlete’s name', async () => {
  const answer = await (await startBackend()).as(PRIYA.id, DANIEL.id).send('POST', SECURITY, { euConsentAgreed: 1 });
  expect(answer.statusCode).toBe(403);
});

it('keeps changes over a restart, and lets tokens expire', async () => {
  const store = seededStore();
  const first = await build({ store, startTime: TEST_TIME });
  const headers = { authorization: `Bearer ${issueToken(first.context, PRIYA.id)}` };
  await first.server.inject({ method: 'POST', url: SECURITY, headers, payload: { euConsentAgreed: 1 } });
  await first.server.close();

  const later = await build({ store, startTime: new Date('2026-09-01') });
  const answer = await later.server.inject({ url: SECURITY, headers });
  expect(accountOf(later.context.store, PRIYA.id).euConsentAgreed).toBe(1);
  expect([answer.statusCode, answer.json().body.response.code]).toEqual([500, '18002']);
  await later.server.close();
});
