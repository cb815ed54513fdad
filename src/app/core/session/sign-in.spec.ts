import type { TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { firstValueFrom, map, tap } from 'rxjs';
import { ApiService } from '../http/api.service';
import { serverMessageOf } from '../http/failures';
import { Freshness } from '../http/freshness';
import { answer, ATHLETE, refusal, setUp } from '../testing';
import { LocalstorageService, OvertakenError } from './localstorage.service';
import { memberSignal } from './member-signal';
import { MemberSubject } from './member-subject';
import { noteInPortal } from './portal-notes';

const PATH = '/athletesvcs/athlete/thing';
const TOM = { ...ATHLETE, athleteId: 13, firstName: 'Tom' };

function coachAs(athlete?: typeof ATHLETE) {
  const world = setUp();
  world.signInCoach();
  if (athlete) world.auth.enterCoachRunAs(athlete, 'proxy-token', 'athlete');
  return world;
}

function reload() {
  TestBed.resetTestingModule();
  return TestBed.inject(LocalstorageService);
}

it('does not let a slow login replace who has signed in meanwhile', async () => {
  const { auth, http, session, signInAthlete } = setUp();
  const member = { userType: 'athlete', athleteProfile: ATHLETE, coachProfile: null } as const;
  const login = TestBed.inject(ApiService).post(PATH, {}, { signedFor: 'nobody' });
  const error = vi.fn();
  login.pipe(map(() => auth.signIn('late', member))).subscribe({ error });
  signInAthlete({ athleteId: 14 });
  http.expectOne(PATH).flush(answer({}));
  expect(error).toHaveBeenCalledExactlyOnceWith(expect.any(OvertakenError));
  await vi.waitFor(() => expect(session.memberId()).toBe(14));
  expect(session.getAccessToken()).toBe('athlete-token');
});

it('leaves, and stores nothing, when another tab has signed out and its event is still on its way', () => {
  const { session, signInAthlete } = setUp();
  signInAthlete();
  const left = vi.fn();
  session.memberLeftElsewhere.subscribe(left);
  session.setAthleteProfile(ATHLETE);
  expect(left).not.toHaveBeenCalled();
  localStorage.clear();
  session.setAthleteProfile(ATHLETE);
  expect(left).toHaveBeenCalledOnce();
  expect(localStorage.length).toBe(0);
});

it('asks as one and the same athlete while another tab is storing the next one', () => {
  const { http } = coachAs(ATHLETE);
  localStorage.setItem('CoachRunAs', '13');
  localStorage.setItem('accessToken', 'newer-token');
  TestBed.inject(ApiService).read(PATH).subscribe();
  const { headers } = http.expectOne(PATH).request;
  expect([headers.get('CoachRunAs'), headers.get('Authorization')]).toEqual(['12', 'Bearer proxy-token']);
});

it('a late answer tells and changes nothing where the next athlete is on show', async () => {
  const { auth, http, session } = coachAs(ATHLETE);
  const [score, changed] = TestBed.runInInjectionContext(() => [memberSignal(0), new MemberSubject<string>()] as const);
  const heard = vi.fn();
  changed.subscribe(heard);
  const read = (name: string) =>
    TestBed.inject(ApiService)
      .read<number>(PATH)
      .pipe(tap((answered) => score.update((before) => before + answered)))
      .subscribe(() => changed.next(name));

  read('late');
  auth.enterCoachRunAs(TOM, 'newer-token', 'athlete');
  read('present');
  const [late, present] = http.match(PATH);
  present!.flush(answer(5));
  late!.flush(answer(80));
  await vi.waitFor(() => expect(session.memberId()).toBe(13));
  expect(score()).toBe(5);
  expect(heard.mock.calls).toEqual([['present']]);
});

describe('when the athlete’s token has ended', () => {
  const PROXY_LOGIN = '/athletesvcs/athlete/coach/proxylogin';
  const EXPIRED = [refusal('Expired', '18002'), { status: 500, statusText: 'Error' }] as const;
  const namedIn = ({ request: { body, headers } }: TestRequest) => [
    headers.get('Authorization'),
    headers.get('CoachRunAs'),
    body instanceof FormData ? body.get('metaData') : body.header.accessToken,
  ];

  it('the coach gets the next one, and what was refused is sent again', async () => {
    const { http, session } = coachAs(ATHLETE);
    const api = TestBed.inject(ApiService);
    const form = new FormData();
    form.set('metaData', 'proxy-token');
    const saved = Promise.all([firstValueFrom(api.postEnvelope(PATH, {})), firstValueFrom(api.post(PATH, form))]);
    for (const request of http.match(PATH)) request.flush(...EXPIRED);
    http
      .expectOne(PROXY_LOGIN)
      .flush({ header: { status: 'success', accessToken: 'next' }, body: { response: ATHLETE } });
    const repeated = http.match(PATH);
    expect(repeated.map(namedIn)).toEqual([
      ['Bearer next', '12', 'next'],
      ['Bearer next', '12', 'next'],
    ]);
    for (const request of repeated) request.flush(answer('saved'));
    expect(await saved).toEqual(['saved', 'saved']);
    expect([session.getAccessToken(), session.actsAsAthlete()]).toEqual(['next', true]);
  });

  it.each([
    ['is refused', refusal('No.'), 400],
    ['meets the end of the coach’s own', ...([EXPIRED[0], 500] as const)],
  ])('and the next one %s, the coach stays with what is being written and can try again', async (_, body, status) => {
    const { http, session } = coachAs(ATHLETE);
    const close = TestBed.inject(Freshness).hold();
    for (let round = 0; round < 2; round++) {
      const failure = firstValueFrom(TestBed.inject(ApiService).postEnvelope(PATH, {})).catch(serverMessageOf);
      http.expectOne(PATH).flush(...EXPIRED);
      http.expectOne(PROXY_LOGIN).flush(body, { status, statusText: 'Error' });
      expect(await failure).toContain('Nothing has been saved yet.');
    }
    expect([session.actsAsAthlete(), TestBed.inject(Router).url]).toEqual([true, '/']);

    close();
    TestBed.inject(ApiService)
      .read(PATH)
      .subscribe({ error: () => undefined });
    http.expectOne(PATH).flush(...EXPIRED);
    http.expectOne(PROXY_LOGIN).flush(body, { status, statusText: 'Error' });
    expect(session.hasUserSignedIn()).toBe(status !== 500);
  });
});

it.each([
  ['the athlete', ATHLETE, 12],
  ['the portal', undefined, undefined],
])('a reloaded tab goes on with %s, whomever another tab has entered since', (_, athlete, expected) => {
  coachAs(athlete);
  // These are the values that the other tab stores.
  localStorage.setItem('CoachRunAs', '13');
  localStorage.setItem('athleteProfile', JSON.stringify(TOM));
  localStorage.setItem('isCoachAccess', 'true');

  expect(reload().memberId()).toBe(expected);
  localStorage.clear();
  expect(reload().hasUserSignedIn()).toBe(false);
});

it('a tab keeps no token of the coach, who may sign out while it is elsewhere', () => {
  coachAs(ATHLETE);
  expect(JSON.stringify({ ...sessionStorage })).toContain('proxy-token');
  expect(JSON.stringify({ ...sessionStorage })).not.toContain('coach-token');
});

describe.each([
  ['has signed out', {}],
  ['was replaced by another', { coachAccessToken: 'next-token', coachProfile: '{"coachId":6}', athleteProfile: '{}' }],
])('when the coach %s in another tab, this one keeps nothing of an athlete', (_, stored) => {
  it.each([
    ['told by an event', () => window.dispatchEvent(new StorageEvent('storage'))],
    ['woken', () => document.dispatchEvent(new Event('visibilitychange'))],
    ['loaded anew', reload],
  ])('once it is %s', (_how, notice) => {
    const { session } = coachAs(ATHLETE);
    // Another tab returns to the portal first, so that this one has an athlete of its own.
    for (const key of ['CoachRunAs', 'accessToken', 'athleteProfile']) localStorage.removeItem(key);
    window.dispatchEvent(new StorageEvent('storage'));
    expect(session.memberId()).toBe(12);
    noteInPortal({ page: 'athletes', coachId: 5, place: { searchText: 'Rieger' } });

    localStorage.clear();
    Object.assign(localStorage, stored);
    notice();
    expect(JSON.stringify([{ ...sessionStorage }, history.state])).not.toMatch(/Rieger|proxy-token/);
    expect(reload().getAccessToken()).toBeUndefined();
  });
});

it('a tab that comes back after a new sign-in shows no other athlete', () => {
  coachAs(ATHLETE);
  localStorage.setItem('coachAccessToken', 'newer-token');
  localStorage.setItem('CoachRunAs', '13');
  localStorage.setItem('athleteProfile', JSON.stringify(TOM));
  const session = reload();
  expect([session.memberId(), session.getCoachAccessToken(), session.isCoachLogin()]).toEqual([
    undefined,
    'newer-token',
    true,
  ]);
});
