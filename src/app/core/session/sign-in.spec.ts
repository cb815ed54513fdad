import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { map, tap } from 'rxjs';
import { ApiService } from '../http/api.service';
import { answer, ATHLETE, refusal, setUp } from '../testing';
import { LocalstorageService, OvertakenError } from './localstorage.service';
import { memberSignal } from './member-signal';
import { MemberSubject } from './member-subject';

const PATH = '/athletesvcs/athlete/thing';
const TOM = { ...ATHLETE, athleteId: 13, firstName: 'Tom' };

function coachAs(athlete?: typeof ATHLETE) {
  const world = setUp();
  world.signInCoach();
  if (athlete) world.auth.enterCoachRunAs(athlete, 'proxy-token', 'athlete');
  return world;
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

it('ends only the acting when the athlete’s token has ended', async () => {
  const { http, session } = coachAs(ATHLETE);
  TestBed.inject(ApiService)
    .read(PATH)
    .subscribe({ error: () => undefined });
  http.expectOne(PATH).flush(refusal('Expired', '18002'), { status: 500, statusText: 'Error' });
  await vi.waitFor(() => expect(TestBed.inject(Router).url).toBe('/coach'));
  expect([session.actsAsAthlete(), session.getCoachAccessToken()]).toEqual([false, 'coach-token']);
});

it.each([
  ['the athlete', ATHLETE, 12],
  ['the portal', undefined, undefined],
])('a reloaded tab goes on with %s, whomever another tab has entered since', (_, athlete, expected) => {
  coachAs(athlete);
  // What the other tab stores.
  localStorage.setItem('CoachRunAs', '13');
  localStorage.setItem('athleteProfile', JSON.stringify(TOM));
  localStorage.setItem('isCoachAccess', 'true');

  const reload = () => {
    TestBed.resetTestingModule();
    return TestBed.inject(LocalstorageService);
  };
  expect(reload().memberId()).toBe(expected);
  localStorage.clear();
  expect(reload().hasUserSignedIn()).toBe(false);
});

it('a tab that comes back after a new sign-in shows no other athlete', () => {
  coachAs(ATHLETE);
  localStorage.setItem('coachAccessToken', 'newer-token');
  localStorage.setItem('CoachRunAs', '13');
  localStorage.setItem('athleteProfile', JSON.stringify(TOM));
  TestBed.resetTestingModule();
  const session = TestBed.inject(LocalstorageService);
  expect([session.memberId(), session.getCoachAccessToken(), session.isCoachLogin()]).toEqual([
    undefined,
    'newer-token',
    true,
  ]);
});
