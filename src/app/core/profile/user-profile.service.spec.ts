import { TestBed } from '@angular/core/testing';
import { answer, ATHLETE, refusal, setUp } from '../testing';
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

it('does not bring back an athlete whom the coach has left', () => {
  world.signInCoach();
  world.auth.enterCoachRunAs(ATHLETE, 'proxy-token');
  profiles.profile().subscribe();
  world.auth.leaveCoachRunAs();
  world.http.expectOne(PROFILE).flush(answer({ athleteProfile: ATHLETE }));
  expect(world.session.getAthleteProfileIfExists()).toEqual({});
  expect(world.session.hasUserSignedIn()).toBe(true);
});

it('saves edits merged into the profile, and caches them only once the back end agrees', () => {
  const edits = { triathlonGoals: 'Sub 5 hours', dob: '03/05/2021' };
  profiles.saveProfile(edits).subscribe({ error: () => undefined });
  const refused = world.http.expectOne(SAVE);
  expect(refused.request.body.body).toMatchObject({
    firstName: 'Marta',
    triathlonGoals: 'Sub%205%20hours',
    dob: '3/5/2021',
  });
  refused.flush(refusal('No.'));
  expect(world.session.athlete().dob).toBeUndefined();

  profiles.saveProfile(edits).subscribe();
  world.http.expectOne(SAVE).flush(answer({}));
  expect(world.session.athlete()).toMatchObject(edits);
});

it.each([
  ['token', 'kept'],
  [undefined, undefined],
])('sends the stored secret only with an authorised token (%s)', (authorizedToken, secret) => {
  world.session.setItem('unauthorizedTokenSecret', 'kept');
  profiles.addDeviceEnd({ deviceId: 1, authorizedToken }).subscribe();
  expect(world.http.expectOne('/athletesvcs/athlete/device/addDevice').request.body.body.oauthSecret).toBe(secret);
});
