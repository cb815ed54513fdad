import type { TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { browserWindow } from '../platform/browser-window';
import { answer, ATHLETE, refusal, setUp } from '../testing';
import { MemberPreferencesService } from './member-preferences.service';
import type { AthleteProfile } from './profile.records';
import { UserProfileService } from './user-profile.service';

const PROFILE = '/athletesvcs/athlete/user/profile';
const SAVE = '/athletesvcs/athlete/user/saveprofile';

let world: ReturnType<typeof setUp>;
let profiles: UserProfileService;

beforeEach(() => {
  world = setUp();
  world.signInAthlete();
  profiles = TestBed.inject(UserProfileService);
});

it.each([
  ['Qualify%20for%20worlds', 'Qualify for worlds'],
  ['100%', '100%'],
  ['a%3Cbr%20/%3Eb', 'a\nb'],
])('caches the goals %s as plain text', (triathlonGoals, plain) => {
  profiles.profile().subscribe();
  world.http.expectOne(PROFILE).flush(answer({ athleteProfile: { ...ATHLETE, triathlonGoals } }));
  expect(world.session.athlete().triathlonGoals).toBe(plain);
});

it('shows a profile that a full storage no longer takes, until the member signs out elsewhere', () => {
  const full = vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('The quota has been exceeded.', 'QuotaExceededError');
  });
  profiles.profile().subscribe();
  world.http.expectOne(PROFILE).flush(answer({ athleteProfile: { ...ATHLETE, firstName: 'Marti' } }));
  expect(world.session.athlete().firstName).toBe('Marti');
  full.mockRestore();

  const replace = vi.spyOn(browserWindow, 'replace').mockReturnValue();
  localStorage.clear();
  dispatchEvent(new StorageEvent('storage'));
  expect(world.session.athlete()).toEqual({});
  expect(replace).toHaveBeenCalledWith('/');
});

it('does not bring back an athlete whom the coach has left', async () => {
  world.signInCoach();
  world.auth.enterCoachRunAs(ATHLETE, 'proxy-token');
  profiles.profile().subscribe();
  world.auth.leaveCoachRunAs();
  world.http.expectOne(PROFILE).flush(answer({ athleteProfile: ATHLETE }));
  await vi.waitFor(() => expect(world.session.getAthleteProfileIfExists()).toEqual({}));
  expect(world.session.hasUserSignedIn()).toBe(true);
});

describe('saving the profile', () => {
  const giveProfile = (fields: object = {}) =>
    world.http.expectOne(PROFILE).flush(answer({ athleteProfile: { ...ATHLETE, ...fields } }));

  it('merges the edits into what the back end holds now, and caches them only once it agrees', () => {
    const edits = { triathlonGoals: 'Sub 5 hours', dob: '03/05/2021' };
    profiles.saveProfile(edits).subscribe({ error: () => undefined });
    giveProfile({ dayOff: 'fri', trainingBackground: 'Ten%20years' });
    const refused = world.http.expectOne(SAVE);
    expect(refused.request.body.body).toMatchObject({
      dayOff: 'fri',
      trainingBackground: 'Ten%20years',
      triathlonGoals: 'Sub%205%20hours',
      dob: '3/5/2021',
    });
    refused.flush(refusal('No.'));
    expect(world.session.athlete().dob).toBeUndefined();

    const done = vi.fn();
    profiles.saveProfile(edits).subscribe(done);
    giveProfile();
    world.http.expectOne(SAVE).flush(answer({}));
    world.http.expectOne(PROFILE).flush(refusal('Not now.'));
    expect(done).toHaveBeenCalledOnce();
    expect(world.session.athlete()).toMatchObject(edits);
  });

  it('lets a second save wait for the first', () => {
    profiles.saveProfile({ weight: 60 }).subscribe();
    profiles.saveProfile({ sleepHours: 8 }).subscribe();
    giveProfile();
    world.http.expectOne(SAVE).flush(answer({}));
    giveProfile({ weight: 60, bmi: 21 });
    expect(world.session.athlete().bmi).toBe(21);
    giveProfile({ weight: 60 });
    expect(world.http.expectOne(SAVE).request.body.body).toMatchObject({ weight: 60, sleepHours: 8 });
  });

  it('reads the profile for a save only once new units are stored', () => {
    const preferences = TestBed.inject(MemberPreferencesService);
    preferences.saveMemberPreferences({ measurementSystem: 'standard' }).subscribe();
    profiles.saveProfile({ weight: 60 }).subscribe();
    world.http.expectNone(PROFILE);
    world.http.expectOne(({ url }) => url.endsWith('/member-preferences/12')).flush('');
    giveProfile({ measurementSystem: 'standard' });
    giveProfile({ measurementSystem: 'standard' });
    expect(world.http.expectOne(SAVE).request.body.body).toMatchObject({
      measurementSystem: 'standard',
      weight: 132.3,
    });
  });

  it('does not wait for an answer that never comes, while the others still wait for each other', () => {
    vi.useFakeTimers();
    for (const edits of [{ weight: 60 }, { sleepHours: 8 }, { dayOff: 'fri' }] as const)
      profiles.saveProfile(edits).subscribe();
    giveProfile();
    world.http.expectOne(SAVE);
    vi.advanceTimersByTime(10_000);
    giveProfile();
    expect(world.http.expectOne(({ body, url }) => url.endsWith('/saveprofile') && body.body.sleepHours)).toBeDefined();
    vi.useRealTimers();
  });

  it('converts measures when the units were changed elsewhere', () => {
    profiles.saveProfile({ weight: 60, height: 178 }).subscribe();
    giveProfile({ measurementSystem: 'standard', armSpan: 68 });
    expect(world.http.expectOne(SAVE).request.body.body).toMatchObject({ weight: 132.3, height: 70, armSpan: 68 });
  });

  it('fails and sends nothing when the profile cannot be read', () => {
    const error = vi.fn();
    profiles.saveProfile({ weight: 60 }).subscribe({ error });
    world.http.expectOne(PROFILE).flush(refusal('Not now.'));
    world.http.expectNone(SAVE);
    expect(error).toHaveBeenCalledOnce();
  });

  it('goes to whom it was begun for, also through a promise, whoever is on show by then', async () => {
    const token = (request: TestRequest) => request.request.headers.get('Authorization');
    const followed = firstValueFrom(profiles.saveProfile({ weight: 60 })).then(() => profiles.qvx().subscribe());
    world.auth.signIn('tom-token', {
      userType: 'athlete',
      athleteProfile: { athleteId: 13 } as AthleteProfile,
      coachProfile: null,
    });
    profiles.saveProfile({ weight: 80 }).subscribe();
    const [first, next] = world.http.match(PROFILE);
    expect(token(next!)).toBe('Bearer tom-token');
    first!.flush(answer({ athleteProfile: ATHLETE }));
    const saved = world.http.expectOne(SAVE);
    expect([token(saved), saved.request.body.body]).toMatchObject([
      'Bearer athlete-token',
      { athleteId: 12, weight: 60 },
    ]);
    saved.flush(answer({}));
    giveProfile();
    await followed;
    const last = world.http.expectOne(({ url }) => url.endsWith('/bottomsection'));
    expect([token(last), last.request.body.body]).toEqual([
      'Bearer athlete-token',
      { athleteId: 12, athleteProfileId: 12 },
    ]);
    await new Promise((resolve) => setTimeout(resolve));
    expect(world.session.athlete()).toEqual({ athleteId: 13 });
  });
});

it.each([
  ['token', 'kept'],
  [undefined, undefined],
])('sends the stored secret only with an authorised token (%s)', (authorizedToken, secret) => {
  world.session.setItem('unauthorizedTokenSecret', 'kept');
  profiles.addDeviceEnd({ deviceId: 1, authorizedToken }).subscribe();
  expect(world.http.expectOne('/athletesvcs/athlete/device/addDevice').request.body.body.oauthSecret).toBe(secret);
});
