import { expect, it } from 'vitest';
import { athleteProfileOf } from '../account/members.ts';
import { DANIEL, INES, MARTA, SAM, TOM } from '../account/people.ts';
import { startBackend } from '../testing.ts';
import { DEFAULT_DEMO_PASSWORD } from '../server.ts';
import { callerOf } from './tokens.ts';

const USER = '/athletesvcs/athlete/user';

async function start() {
  const backend = await startBackend();
  const post = (path: string, body: object) =>
    backend.server.inject({
      method: 'POST',
      url: `${USER}/${path}`,
      payload: { body },
      headers: { host: 'elsewhere.example' },
    });
  const works = async (path: string, body: object) => (await post(path, body)).json().header.status === 'success';
  const logsIn = (password: string) => works('login', { userName: MARTA.email, password });
  const mailedToken = () =>
    /token=([\w-]+)/.exec(backend.mails.findLast(({ text }) => text.includes('token='))!.text)![1];
  return { ...backend, post, works, logsIn, mailedToken };
}

it.each([
  ['the coach', DANIEL, TOM, { id: TOM.id, kind: 'athlete', actingCoachId: DANIEL.id }],
  ['the secondary coach', INES, TOM, { id: TOM.id, kind: 'athlete', actingCoachId: INES.id }],
  ['no foreign coach', DANIEL, SAM, undefined],
  ['no athlete', MARTA, MARTA, undefined],
])('gives an athlete’s token to %s', async (_name, member, athlete, caller) => {
  const { as, context } = await start();
  const answer = await as(member.id).send('POST', '/athletesvcs/athlete/coach/proxylogin', {
    body: { athleteId: athlete.id },
  });
  const token = answer.json().header.accessToken;
  expect(token && callerOf(context, token)).toEqual(caller);
});

it('changes a password only through the mailed link, once, and signs the member out everywhere', async () => {
  const { as, post, logsIn, mails, mailedToken } = await start();
  const marta = as();
  await post('resetpassword', { email: MARTA.email });
  const token = mailedToken();
  await post('resetpassword', { email: MARTA.email });
  expect(mails[0]!.text).not.toContain('elsewhere.example');

  await post('new-password', { token: 'guessed', password: 'Stolen-123' });
  await post('new-password', { token, password: 'weak' });
  expect(await logsIn(DEFAULT_DEMO_PASSWORD)).toBe(true);

  await post('new-password', { token, password: 'Chosen-123' });
  await post('new-password', { token, password: 'Second-123' });
  expect([await logsIn('Chosen-123'), await logsIn(DEFAULT_DEMO_PASSWORD)]).toEqual([true, false]);
  expect((await marta.send('GET', `${USER}/profile`)).json().body.response.code).toBe('18002');
});

it('takes no link that is too old, or was made for something else', async () => {
  const { post, works, logsIn, mailedToken, context } = await start();
  await post('resendverifyemail', { email: MARTA.email });
  const token = mailedToken();
  await post('new-password', { token, password: 'Chosen-123' });
  expect(await logsIn('Chosen-123')).toBe(false);

  context.now = () => new Date('2026-06-01');
  expect(await works('confirmemail', { confirmToken: token })).toBe(false);
});

it('confirms a changed address only by a link that went to it', async () => {
  const { as, post, works, mailedToken, mails, context } = await start();
  const changeTo = async (newEmail: string) =>
    (await as(TOM.id).send('POST', '/athletesvcs/member/changeEmail', { newEmail })).statusCode;
  await post('resendverifyemail', { email: TOM.email });
  expect([await changeTo('MARTA@example.com'), await changeTo('tom'), await changeTo('t@example.org')]).toEqual([
    409, 400, 200,
  ]);
  expect(await works('confirmemail', { confirmToken: mailedToken() })).toBe(false);

  await post('resendverifyemail', { email: 't@example.org' });
  await post('confirmemail', { confirmToken: mailedToken() });
  expect(athleteProfileOf(context.store, TOM.id)).toMatchObject({ email: 't@example.org', isEmailConfirmed: true });

  // The account form doesn't request the confirmation mail itself.
  const body = { firstName: 'Tom', lastName: 'Whitaker', email: 'tom@example.org' };
  const saveAccount = () => as(TOM.id).payloadOf('POST', '/athletesvcs/athlete/sub/updatecontactinfo', { body });
  await saveAccount();
  await saveAccount();
  expect(mails.filter(({ to }) => to === 'tom@example.org')).toHaveLength(1);
  expect(await works('confirmemail', { confirmToken: mailedToken() })).toBe(true);
});

it('changes a password against the old one, and keeps only the present sign-in', async () => {
  const { as, logsIn } = await start();
  const [here, elsewhere] = [as(), as()];
  const change = (oldPassword: string) =>
    here.send('POST', `/athletesvcs/member/${MARTA.id}/change-password`, {
      oldPassword,
      newPassword: 'Chosen-123',
      newPasswordRepeat: 'Chosen-123',
    });
  expect((await change('wrong')).json().body.response.code).toBe('The current password is not correct.');

  const twice = [await change(DEFAULT_DEMO_PASSWORD), await change(DEFAULT_DEMO_PASSWORD)];
  expect(twice.map(({ statusCode }) => statusCode)).toEqual([200, 200]);
  expect(await logsIn('Chosen-123')).toBe(true);
  const answers = await Promise.all([here, elsewhere].map(({ send }) => send('GET', `${USER}/profile`)));
  expect(answers.map(({ statusCode }) => statusCode)).toEqual([200, 500]);
});

it('ends a coach’s visits to athletes with the old password', async () => {
  const { as } = await startBackend();
  const members = [as(TOM.id, DANIEL.id), as(TOM.id)];
  const change = { oldPassword: DEFAULT_DEMO_PASSWORD, newPassword: 'Brand-new-1', newPasswordRepeat: 'Brand-new-1' };
  await as(DANIEL.id).payloadOf('POST', `/athletesvcs/coach/${DANIEL.id}/change-password`, change);

  const answers = await Promise.all(members.map(({ send }) => send('GET', '/athletesvcs/member/security')));
  expect(answers.map(({ statusCode }) => statusCode)).toEqual([500, 200]);
});
