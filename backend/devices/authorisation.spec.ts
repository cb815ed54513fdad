import { expect, it } from 'vitest';
import type { AddDeviceResult, DeviceStartResponse } from '#core/profile/account.records';
import { CONSENT_PAGE, connectionTo, DeviceVendorId, PARTNER_PAGE } from '#devices/vendors';
import { athleteOf } from '../account/members.ts';
import { DANIEL, MARTA, TOM } from '../account/people.ts';
import { startBackend } from '../testing.ts';

const DEVICE = '/athletesvcs/athlete/device';
const { GARMIN, STRAVA, POLAR, FITBIT } = DeviceVendorId;

async function start() {
  const { server, context, as } = await startBackend();
  const post = (url: string, payload: object) => server.inject({ method: 'POST', url, payload });

  /** Starts an exchange as Marta, and answers on the consent page. */
  async function consent(vendorId: number, form: object = {}) {
    const begun: DeviceStartResponse = (await as().send('GET', `${DEVICE}/requestToken/${vendorId}`)).json();
    const ticket =
      begun.unauthorizedToken ?? begun.client_id ?? new URL(begun.fitbitUrl!).searchParams.get('client_id');
    const answer = await post(CONSENT_PAGE, { ticket, state: 'a&b', answer: 'allow', ...form });
    const back = new URL(answer.headers.location!);
    const request = {
      deviceId: vendorId,
      code: back.searchParams.get('code'),
      authorizedToken: back.searchParams.get('oauth_token'),
      verifier: back.searchParams.get('oauth_verifier'),
      oauthSecret: begun.unauthorizedTokenSecret,
      codeVerifier: begun.codeVerifier,
    };
    return { ticket, back, request };
  }

  const end = (body: object, memberId = MARTA.id) => as(memberId).send('POST', `${DEVICE}/addDevice`, { body });
  const connections = () => athleteOf(context.store, MARTA.id).connections;
  return { server, context, as, post, consent, end, connections };
}

it('connects for the member who began, once, and returns to this site only', async () => {
  const { consent, end, connections } = await start();
  const { ticket, back, request } = await consent(STRAVA, { returnTo: 'https://elsewhere.example/onboard?x=1' });
  expect(back.href).toBe(`http://localhost/onboard?code=${request.code}&state=a%26b`);

  expect((await end(request, TOM.id)).statusCode).toBe(400);
  expect((await end({ ...request, code: ticket })).statusCode).toBe(400);
  const result: AddDeviceResult = (await end(request)).json().body.response;
  expect(result.defaultDevices).toContainEqual({ segmentType: 'RUN', vendorName: 'Garmin' });
  expect(connectionTo(connections(), 'strava')?.devices[0]?.id).toBe(result.newlyGeneratedId);
  expect((await end(request)).statusCode).toBe(400);
});

it.each([
  ['another platform', STRAVA, { deviceId: POLAR }],
  ['a wrong secret', GARMIN, { oauthSecret: 'guessed' }],
  ['a wrong token', GARMIN, { authorizedToken: 'guessed' }],
  ['no code verifier', FITBIT, { codeVerifier: '' }],
])('refuses a good code with %s', async (_, vendorId, wrong) => {
  const { consent, end } = await start();
  const { request } = await consent(vendorId);
  expect([(await end({ ...request, ...wrong })).statusCode, (await end(request)).statusCode]).toEqual([400, 200]);
});

it('refuses a code after a quarter of an hour', async () => {
  const { context, consent, end } = await start();
  const { request } = await consent(STRAVA);
  const later = new Date(context.now().getTime() + 16 * 60_000);
  context.now = () => later;
  expect((await end(request)).statusCode).toBe(400);
});

it('ends an exchange that was denied, and connects none that was never answered', async () => {
  const { as, post, consent, end } = await start();
  const { ticket, back } = await consent(STRAVA, { answer: 'deny' });
  expect(back.pathname + back.search).toBe('/user/devices?error=access_denied&state=a%26b');
  expect((await post(CONSENT_PAGE, { ticket, answer: 'allow' })).statusCode).toBe(404);

  await as().send('GET', `${DEVICE}/requestToken/${STRAVA}`);
  expect((await end({ deviceId: STRAVA })).statusCode).toBe(400);
});

it('gives Garmin exactly the permissions that were ticked', async () => {
  const { consent, end, connections } = await start();
  await end((await consent(GARMIN, { WORKOUT_IMPORT: 'on' })).request);
  expect(connections().map(({ devices }) => devices[0]?.permissions)).toEqual([[], ['WORKOUT_IMPORT']]);
});

it('shows what came in the address as text', async () => {
  const { server, as } = await start();
  const { client_id } = (await as().send('GET', `${DEVICE}/requestToken/${STRAVA}`)).json();
  const page = await server.inject({ url: CONSENT_PAGE, query: { client_id, state: '"><script>' } });
  expect(page.body).toContain('Connect Strava');
  expect(page.body).not.toContain('"><script>');
});

it('connects and disconnects a partner app for an athlete who knows the password', async () => {
  const { context, post, connections } = await start();
  const send = async (answer: string, password = context.demoPassword, email = MARTA.email) =>
    (await post(`${PARTNER_PAGE}/trainerroad`, { email, password, answer })).statusCode;
  const names = () => connections().map(({ vendor }) => vendor.name);

  expect([await send('connect', 'wrong'), await send('connect', undefined, DANIEL.email)]).toEqual([401, 403]);
  expect(names()).toEqual(['Garmin', 'Zwift']);
  await send('connect');
  await send('connect');
  expect(names()).toEqual(['Garmin', 'Zwift', 'trainer_road']);
  await send('disconnect');
  expect(names()).toEqual(['Garmin', 'Zwift']);
});

it('counts wrong passwords on a partner page together with those of the login', async () => {
  const { context, post } = await start();
  const login = () => post('/athletesvcs/athlete/user/login', { userName: MARTA.email, password: 'wrong' });
  await Promise.all(Array.from({ length: 10 }, login));
  const page = await post(`${PARTNER_PAGE}/rouvy`, { email: MARTA.email, password: context.demoPassword });
  expect([page.statusCode, page.body]).toEqual([429, expect.stringContaining('role="alert"')]);
});
