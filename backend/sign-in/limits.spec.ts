import { expect, it } from 'vitest';
import { DANIEL, MARTA, NORA, TOM } from '../account/people.ts';
import { DEFAULT_DEMO_PASSWORD } from '../server.ts';
import { startBackend } from '../testing.ts';
import { callerOf } from './tokens.ts';

const USER = '/athletesvcs/athlete/user';

async function start() {
  const backend = await startBackend();
  const post = (path: string, body: object, remoteAddress = '10.0.0.1') =>
    backend.server.inject({ method: 'POST', url: `${USER}/${path}`, payload: { body }, remoteAddress });
  async function login(userName: string, password: string, sender?: string): Promise<string> {
    const { header, body } = (await post('login', { userName, password }, sender)).json();
    return body.response.code ?? header.status;
  }
  return { ...backend, post, login };
}

const atOnce = <Result>(count: number, send: (index: number) => Promise<Result>) =>
  Promise.all(Array.from({ length: count }, (_, index) => send(index)));

it.each([MARTA.email, 'nobody@example.com'])('tries ten passwords for %s, from however many senders', async (email) => {
  const { login } = await start();
  const codes = await atOnce(12, (index) => login(index % 2 ? email : email.toUpperCase(), 'wrong', `10.0.1.${index}`));
  expect(codes.sort()).toEqual([...Array(10).fill('18003'), '429', '429']);
  expect(await login(email, DEFAULT_DEMO_PASSWORD)).toBe('429');
  expect(await login(TOM.email, DEFAULT_DEMO_PASSWORD)).toBe('success');
});

it('counts no right password, and lets a member who is locked out in by a new one', async () => {
  const { login, post, mails } = await start();
  await atOnce(9, () => login(MARTA.email, 'wrong'));
  expect(await login(MARTA.email, DEFAULT_DEMO_PASSWORD)).toBe('success');
  expect([await login(MARTA.email, 'wrong'), await login(MARTA.email, 'wrong')]).toEqual(['18003', '429']);

  await post('resetpassword', { email: MARTA.email });
  await post('new-password', { token: /token=([\w-]+)/.exec(mails[0]!.text)![1], password: 'Chosen-123' });
  expect(await login(MARTA.email, 'Chosen-123')).toBe('success');
});

it('locks nobody out for the wrong passwords of others behind the same sender', async () => {
  const { login } = await start();
  await atOnce(60, (index) => login(`nobody${index}@example.com`, 'wrong'));
  await atOnce(600, () => login(MARTA.email, 'wrong'));
  expect(await login(TOM.email, DEFAULT_DEMO_PASSWORD)).toBe('success');
});

it.each(['resetpassword', 'resendverifyemail'])('limits %s by address and by sender', async (path) => {
  const { post, mails } = await start();
  await atOnce(8, (index) => post(path, { email: MARTA.email }, `10.0.1.${index}`));
  await atOnce(20, (index) => post(path, { email: `nobody${index}@example.com` }));
  expect((await post(path, { email: TOM.email })).statusCode).toBe(429);
  expect(mails).toHaveLength(5);
});

it('takes no upload from somebody who is not signed in', async () => {
  const headers = { 'content-type': 'multipart/form-data; boundary=x' };
  const answer = await (await start()).server.inject({ method: 'POST', url: `${USER}/login`, headers, body: '--x--' });
  expect(answer.statusCode).toBe(415);
});

it('ends an acting coach’s token after a day, even one that was renewed', async () => {
  const { as, context } = await start();
  const [coach, nora] = [as(NORA.id, DANIEL.id), as(NORA.id)];
  context.now = () => new Date('2026-05-14T08:00:00');
  const renewed = await coach.send('POST', '/athletesvcs/onboard/user/save-basic-profile', {});
  const token: string = renewed.json().header.accessToken;

  context.now = () => new Date('2026-05-14T10:00:00');
  expect(() => callerOf(context, token)).toThrow('expired');
  expect(callerOf(context, nora.token).id).toBe(NORA.id);
});
