import { HttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { DEFAULT_ERROR_MESSAGE } from '../constants/app-constants';
import { answer, ATHLETE, refusal, setUp } from '../testing';
import { ApiService } from './api.service';
import { cameFromBackEnd, serverMessageOf } from './failures';
import { GlobalService } from './global.service';
import type { Signer } from './signer';

const PATH = '/athletesvcs/athlete/thing';
const EXPIRED = [refusal('Expired', '18002'), { status: 500, statusText: 'Error' }] as const;

let world: ReturnType<typeof setUp>;
let api: ApiService;

beforeEach(() => {
  world = setUp();
  api = TestBed.inject(ApiService);
});

const STATES = {
  visitor: () => undefined,
  athlete: () => world.signInAthlete(),
  coach: () => world.signInCoach(),
  'coach with a stale flag': () => {
    world.signInCoach();
    world.session.write({ isCoachAccess: 'true' });
  },
  'acting coach': () => {
    world.signInCoach();
    world.auth.enterCoachRunAs(ATHLETE, 'proxy-token');
  },
};

function failureOf(signedFor?: Signer): Promise<unknown> {
  return firstValueFrom(api.read(PATH, { signedFor })).then(
    () => expect.unreachable(),
    (failure) => failure,
  );
}

it.each<[keyof typeof STATES, string, Signer | undefined, string | null, string | null]>([
  ['visitor', PATH, undefined, null, null],
  ['athlete', PATH, undefined, 'Bearer athlete-token', null],
  ['athlete', '/athletesvcs/athlete/user/resetpassword', undefined, null, null],
  ['athlete', '/athletesvcs/onboard/user/save', 'member', 'Bearer athlete-token', null],
  ['athlete', PATH, { token: 'tried' }, 'Bearer tried', null],
  ['visitor', PATH, { token: 'tried', coachRunAs: '7' }, 'Bearer tried', '7'],
  ['coach', PATH, undefined, 'Bearer coach-token', null],
  ['coach with a stale flag', PATH, undefined, 'Bearer coach-token', null],
  ['acting coach', PATH, undefined, 'Bearer proxy-token', '12'],
  ['acting coach', PATH, 'coach', 'Bearer coach-token', '12'],
  ['acting coach', PATH, 'coachAlone', 'Bearer coach-token', null],
])('signs the request of a %s to %s for %j', (state, path, signedFor, authorization, runAs) => {
  STATES[state]();
  api.read(path, { signedFor }).subscribe();
  const { headers } = world.http.expectOne(path).request;
  expect(['Authorization', 'CoachRunAs', 'X-Desired-Language'].map((name) => headers.get(name))).toEqual([
    authorization,
    runAs,
    String(signedFor).startsWith('coach') ? null : 'en',
  ]);
});

it.each([`https://elsewhere.example${PATH}`, `//elsewhere.example${PATH}`, 'assets/data/x.json'])(
  'sends no token to %s',
  (url) => {
    STATES['acting coach']();
    TestBed.inject(HttpClient).get(url).subscribe();
    expect(world.http.expectOne(url).request.headers.keys()).toEqual([]);
  },
);

it('wraps a body in the envelope, in the name of the athlete', () => {
  world.signInAthlete();
  TestBed.inject(GlobalService).httpPost(PATH, { athleteId: 99, a: 1 }).subscribe();
  expect(world.http.expectOne(PATH).request.body).toEqual({
    header: { accessToken: 'athlete-token' },
    body: { athleteId: 12, a: 1 },
  });
});

it.each([
  [refusal('No.'), 200, 'No.'],
  [{ header: { status: 'warning' }, body: { response: { msg: 'Not quite.' } } }, 200, 'Not quite.'],
  [null, 200, undefined],
  [{ ...answer({ msg: 'Odd.' }), code: 409 }, 200, 'Odd.'],
  [{ header: { status: 'error' }, body: { response: [{ msg: 'A' }, {}, { msg: 'B' }] } }, 400, 'A\nB'],
  [{ header: { status: 'error' }, body: { errorMessage: 'Gone.' } }, 400, 'Gone.'],
  [refusal('Later.'), 503, 'Later.'],
  ['<html>Bad gateway</html>', 502, undefined],
])('fails on %j and finds the message', async (body, status, message) => {
  const failure = failureOf();
  world.http.expectOne(PATH).flush(body, { status, statusText: 'Status' });
  expect(serverMessageOf(await failure)).toBe(message);
  expect(cameFromBackEnd(await failure)).toBe(!!message);
});

it('takes a success without a body', async () => {
  const saved = firstValueFrom(api.post(PATH, {}));
  world.http.expectOne(PATH).flush({ header: { status: 'success' } });
  await expect(saved).resolves.toBeUndefined();
});

it.each([[[1]], [{ status: 'ACTIVE' }], [{ code: 'US' }], [false], [null]])(
  'takes the bare answer %j',
  async (bare) => {
    const read = firstValueFrom(api.request('GET', PATH));
    world.http.expectOne(PATH).flush(bare);
    expect(await read).toEqual(bare);
  },
);

it('does not take an empty answer for a confirmation', async () => {
  const saved = firstValueFrom(api.confirmed('PATCH', PATH, {}));
  world.http.expectOne(PATH).flush(null);
  await expect(saved).rejects.toSatisfy((failure) => !cameFromBackEnd(failure));
});

it('asks in the language of the profile from the first request on', () => {
  world.signInAthlete({ defaultLanguageCode: 'es' });
  api.read(PATH).subscribe();
  expect(world.http.expectOne(PATH).request.headers.get('X-Desired-Language')).toBe('es');
});

it.each<[keyof typeof STATES, Record<string, string>, number, boolean]>([
  ['athlete', { userType: 'coach' }, 401, false],
  ['acting coach', { CoachRunAs: '99' }, 403, false],
  ['acting coach', {}, 403, true],
])('a sign-in of a %s with %j that meets a %i stays: %j', (state, damage, status, stays) => {
  STATES[state]();
  world.session.write(damage);
  void failureOf();
  world.http.expectOne(PATH).flush(refusal('No.'), { status, statusText: 'Error' });
  expect(world.session.hasUserSignedIn()).toBe(stays);
});

it('signs out when the session has expired, and keeps only the coach’s filters', async () => {
  world.signInAthlete();
  world.session.setItem('coachAthleteFilters', '{"a":1}');
  world.session.setItem('codeVerifier', 'secret');
  world.auth.rememberRedirect('/swimform');
  document.cookie = 'accessToken=athlete-token; Path=/';

  void failureOf();
  world.http.expectOne(PATH).flush(...EXPIRED);

  expect({ ...localStorage }).toEqual({ coachAthleteFilters: '{"a":1}' });
  // The address of the open page is kept for the same member.
  expect([document.cookie, Object.keys(sessionStorage).sort()]).toEqual([
    '',
    ['redirectFor', 'redirectNotes', 'redirectUrl'],
  ]);
  await vi.waitFor(() => expect(TestBed.inject(Router).url).toBe('/login?isSessionExpired=true'));
});

it('keeps the sign-in when the expired token is not the stored one', () => {
  world.signInAthlete();
  void failureOf({ token: 'forged' });
  world.http.expectOne(PATH).flush(...EXPIRED);
  expect(world.session.getAccessToken()).toBe('athlete-token');
});

it.each([
  ['Down', { status: '503' }, { code: '', msg: 'Down' }],
  [refusal('Taken', '7'), { status: 'error' }, { code: '7', msg: 'Taken' }],
  [{}, { status: '' }, { code: '', msg: DEFAULT_ERROR_MESSAGE }],
])('hands onboarding pages %j as an envelope', async (body, header, response) => {
  await TestBed.inject(Router).navigateByUrl('/onboard/sign-up');
  const failure = failureOf();
  world.http.expectOne(PATH).flush(body, { status: 503, statusText: 'Error' });
  expect(await failure).toEqual({ header, body: { response } });
  expect(cameFromBackEnd(await failure)).toBe(header.status === 'error');
});

it('says on onboarding pages too that a change may have been stored', async () => {
  await TestBed.inject(Router).navigateByUrl('/onboard/landing-page');
  const failure = firstValueFrom(api.send('POST', PATH)).catch(serverMessageOf);
  world.http.expectOne(PATH).error(new ProgressEvent('error'));
  expect(await failure).toContain("don't know whether");
});
