import { Readable } from 'node:stream';
import { expect, it, vi } from 'vitest';
import { accountOf } from './account/members.ts';
import { DANIEL, MARTA, type Person, PRIYA, SAM, TOM } from './account/people.ts';
import { Router } from './kit/router.ts';
import { seededStore, TEST_TIME } from './test-store.ts';
import { startBackend } from './testing.ts';
import { build, DEFAULT_DEMO_PASSWORD } from './server.ts';
import { gateOf, issueToken, revokeActingTokens } from './sign-in/tokens.ts';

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

it.each([
  ['de', 'Das aktuelle Passwort stimmt nicht.', 'B-Wettkämpfe können nicht auf einen Montag gelegt werden.'],
  ['es', 'La contraseña actual no es correcta.', 'Las carreras B no se pueden añadir un lunes.'],
  ['fr', 'The current password is not correct.', 'B Races cannot be added on a Monday.'],
])('answers a request in "%s"', async (language, wrongPassword, onMonday) => {
  const { as, server } = await startBackend();
  const headers = { authorization: `Bearer ${as().token}`, 'x-desired-language': language };
  const post = async (url: string, payload: object) =>
    (await server.inject({ method: 'POST', url: `/athletesvcs/${url}`, headers, payload })).body;
  const passwords = { oldPassword: 'wrong', newPassword, newPasswordRepeat: newPassword };
  expect(await post(`member/${MARTA.id}/change-password`, passwords)).toContain(wrongPassword);
  const race = { raceDate: '2026-09-07', distanceId: 2 };
  expect(await post(`athlete/season/${MARTA.id}/add-race/feasibility-result`, race)).toContain(onMonday);
});

it('takes in three files of a member at once, and the next when one of them has ended', async () => {
  const { as, server } = await startBackend();
  const arrived = vi.fn();
  server.server.on('request', arrived);
  const url = `${await server.listen({ port: 0, host: '127.0.0.1' })}/dipsvc/file/schedule/receive`;
  async function upload(member: Person, isWhole: boolean, signal?: AbortSignal) {
    const text = `--x\r\ncontent-disposition: form-data; name="note"\r\n\r\n-${isWhole ? '\r\n--x--\r\n' : ''}`;
    const body = new ReadableStream({
      start(stream) {
        stream.enqueue(Buffer.from(text));
        if (isWhole) stream.close();
      },
    });
    const headers = {
      authorization: `Bearer ${as(member.id).token}`,
      'content-type': 'multipart/form-data; boundary=x',
    };
    return (await fetch(url, { method: 'POST', headers, body, signal, duplex: 'half' })).status;
  }

  const pauses = [1, 2, 3].map(() => new AbortController());
  const broken = Promise.allSettled(pauses.map(({ signal }) => upload(MARTA, false, signal)));
  await vi.waitFor(() => expect(arrived).toHaveBeenCalledTimes(3));
  const answered: string[] = [];
  const fourth = upload(MARTA, true).then((status) => answered.push(`Marta ${status}`));
  await vi.waitFor(() => expect(arrived).toHaveBeenCalledTimes(4));
  answered.push(`Tom ${await upload(TOM, true)}`);
  pauses[0]!.abort();
  await fourth;
  expect(answered).toEqual(['Tom 400', 'Marta 400']);
  for (const pause of pauses) pause.abort();
  await broken;
});

it('refuses a coach who is dismissed while a form arrives, or while its content is worked on', async () => {
  const { server, context, as } = await startBackend();
  const dismiss = () => revokeActingTokens(context.store, MARTA.id);
  const router = new Router(server, context, gateOf(context));
  router.athlete('POST', '/quick', () => 'The athlete’s address');
  router.athlete('POST', '/slow', { prepare: async () => dismiss(), handle: () => 'The athlete’s address' });

  function* slowForm() {
    yield '--x\r\ncontent-disposition: form-data; name="note"\r\n\r\n';
    dismiss();
    yield '-\r\n--x--\r\n';
  }
  const headers = {
    authorization: `Bearer ${as(MARTA.id, DANIEL.id).token}`,
    'content-type': 'multipart/form-data; boundary=x',
  };
  const late = await server.inject({ method: 'POST', url: '/quick', headers, payload: Readable.from(slowForm()) });
  const worked = await as(MARTA.id, DANIEL.id).send('POST', '/slow', {});
  for (const { body } of [late, worked]) expect(body).toContain('Your session has expired.');
});

it('keeps a member’s answers out of the browser’s cache', async () => {
  const answer = await (await startBackend()).as().send('GET', SECURITY);
  expect(answer.headers['cache-control']).toBe('no-store');
});

const ATHLETE = '/athletesvcs/athlete';
const CONTACT = `${ATHLETE}/sub/updatecontactinfo`;
const ONBOARD = '/athletesvcs/onboard/user';
const newPassword = 'Chosen-123';

it.each([
  [SECURITY, { euConsentAgreed: 1 }],
  [`${ONBOARD}/save-basic-profile`, { euConsentAgreed: 1 }],
  ['/athletesvcs/member/changeEmail', { newEmail: 'new@example.com' }],
  [CONTACT, { email: 'new@example.com' }],
  [
    `/athletesvcs/member/${PRIYA.id}/change-password`,
    { oldPassword: DEFAULT_DEMO_PASSWORD, newPassword, newPasswordRepeat: newPassword },
  ],
  [`${ATHLETE}/device/allowOrNotHealthDevices`, { healthFlag: 1 }],
  [`/korvidSvcs/admin/member/requestAccountDeletion/${PRIYA.id}`, {}],
])('takes %s only from the athlete in person', async (url, body) => {
  const { as } = await startBackend();
  expect((await as(PRIYA.id, DANIEL.id).send('POST', url, body)).statusCode).toBe(403);
  expect((await as(PRIYA.id).send('POST', url, body)).statusCode).toBe(200);
});

it('tells the old address of a new one, has that confirmed, and lets a coach save the rest of the contact', async () => {
  const { as, mails } = await startBackend();
  await as(TOM.id, DANIEL.id).payloadOf('POST', CONTACT, { email: TOM.email.toUpperCase(), mobilePhone: '123' });
  await as(TOM.id).payloadOf('POST', CONTACT, { email: 'new@example.com' });
  const told = { to: TOM.email, text: expect.stringContaining('new@example.com') };
  expect(mails).toMatchObject([told, { to: 'new@example.com' }]);
});

it('keeps a coach’s telephone and street from the athletes', async () => {
  const answer = await (await startBackend()).as().send('GET', `${ATHLETE}/user/profile`);
  const { coach } = answer.json().body.response.athleteProfile;
  expect([coach.lastName, coach.mobilePhone, coach.address1]).toEqual([DANIEL.lastName, undefined, undefined]);
});

it.each([
  ['a run of one second', `${ONBOARD}/saverun`, { runDistance: '5 kilometers', runDistanceTime: '00:00:01' }],
  ['an oven to train in', `${ATHLETE}/member-preferences/${MARTA.id}`, { indoorTemperature: 680 }],
  ['an endless name', `${ATHLETE}/user/saveprofile`, { firstName: 'M'.repeat(1000) }],
  ['two addresses in one', '/athletesvcs/member/changeEmail', { newEmail: 'a@example.com,b@example.com' }],
  ['an address with a control character', '/athletesvcs/member/changeEmail', { newEmail: 'a\0@example.com' }],
  ['a field that cannot be made a text', `${ATHLETE}/user/saveprofile`, { k2vFactor: [{ toString: 1 }] }],
])('refuses %s', async (_name, url, body) => {
  expect((await (await startBackend()).as().send('POST', url, body)).statusCode).toBe(400);
});

it('stops a day from being copied onto itself without end', async () => {
  const marta = (await startBackend()).as();
  const copy = { copyType: 'day', fromDate: '2026-05-14', toDate: '2026-05-14' };
  const statuses: number[] = [];
  while (statuses.length < 5) statuses.push((await marta.send('POST', `${ATHLETE}/schedule/copy`, copy)).statusCode);
  expect([statuses[0], statuses[4]]).toEqual([200, 400]);
});

it('forbids framing, and admits the hosts of the settings for no more than they are named for', async () => {
  const settings = {
    HELP_DESK_SCRIPT: 'https://help.test/a.js',
    ARTWORK_URL: 'https://art.test/x',
    VIDEO_HOST: 'video.test',
  };
  const { server } = await build({ store: seededStore(), settings });
  const { headers } = await server.inject('/login');
  await server.close();

  const policy = String(headers['content-security-policy']).split(';');
  expect(headers).toMatchObject({ 'x-frame-options': 'DENY', 'x-content-type-options': 'nosniff' });
  expect(policy).toContain("frame-ancestors 'none'");
  expect(policy).toContain("script-src 'self' https://help.test");
  expect(policy).toContain(
    "default-src 'self' data: blob: https://help.test https://art.test https://video.test https://*.video.test",
  );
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
