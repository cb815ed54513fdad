import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import type { AthleteProfile } from '#core/profile/profile.records';
import { AuthService } from '#core/session/auth.service';
import { answer, ATHLETE, setUp } from '#core/testing';
import { OnboardService } from './onboard.service';
import type { BasicProfile } from './onboarding.records';

const ONBOARD = '/athletesvcs/onboard/user';

function start() {
  return { ...setUp(), service: TestBed.inject(OnboardService) };
}

it('sends the password with the record, but never stores it', () => {
  const { service, http } = start();
  service.updateUser({ referralId: 80 });
  service.updateUser({ userName: 'new@example.com', password: 'Secret-123' });
  service.signUpEmailPassword('new@example.com', 'Secret-123').subscribe();

  const record = { referralId: 80, userName: 'new@example.com', email: 'new@example.com' };
  expect(http.expectOne(`${ONBOARD}/register`).request.body).toEqual({ body: { ...record, password: 'Secret-123' } });
  expect(service.user).toEqual({ ...record, password: '' });
  expect([service.userHasFields('email', 'password'), service.userHasFields('dob')]).toEqual([true, false]);
});

it('starts the record from the profile, and leaves nothing for the next member', () => {
  const { service, signInAthlete } = start();
  signInAthlete();
  service.setPerformanceStatus({ swim: true });
  expect([service.userHasFields('fullName'), service.user.fullName]).toEqual([true, 'Marta Rieger']);

  service.clear();
  expect([service.user, service.getPerformanceStatus()]).toEqual([{}, null]);
});

it('signs the saves of a performance', () => {
  const { service, http, signInAthlete } = start();
  signInAthlete();
  service.saveRun({ email: ATHLETE.email, runDistance: '1 mile', runDurationLongestSession: '01:00:00' }).subscribe();
  expect(http.expectOne(`${ONBOARD}/saverun`).request.headers.get('Authorization')).toBe('Bearer athlete-token');
});

it('moves the cached status on at once, and sends it again when it is lost', async () => {
  const { service, http, session, signInAthlete } = start();
  signInAthlete({ onboardingStep: 'REGISTRATION' });
  const saved = firstValueFrom(service.setOnboardingStatus('COMPLETED', null));
  expect(session.athlete()).toMatchObject({ onboardingStatus: 'COMPLETED', onboardingStep: null });

  const address = `${ONBOARD}/onboarding-status/12?onboardingStatus=COMPLETED`;
  http.expectOne(address).error(new ProgressEvent('error'));
  http.expectOne(address).flush(answer({}));
  await saved;
});

it('sends what completes the profile without a header of its own', () => {
  const { service, http, signInAthlete } = start();
  signInAthlete();
  service.saveBasicProfile({ firstName: 'Marta' } as BasicProfile).subscribe();
  service.completeBasicProfile(12).subscribe();

  const bodyOf = (request: string) => http.expectOne(`${ONBOARD}/${request}`).request.body;
  expect(bodyOf('save-basic-profile')).toEqual({ body: { firstName: 'Marta', memberSource: 'KORVID' } });
  expect(bodyOf('complete-basic-profile')).toEqual({ body: { memberId: 12 } });
});

it('knows the member’s address where the status has none', async () => {
  const { service, http, signInAthlete } = start();
  signInAthlete();
  const status = firstValueFrom(service.getLandingPageStatus(12));
  http.expectOne(`${ONBOARD}/12/landing-page-status`).flush({ email: null });
  expect((await status).email).toBe(ATHLETE.email);
});

it.each([
  ['STANDARD', 'standard'],
  ['Metric', 'metric'],
  ['imperial', undefined],
])('reads the measurement system %s', async (sent, read) => {
  const { service, http } = start();
  const status = firstValueFrom(service.getLandingPageStatus(12));
  http.expectOne(`${ONBOARD}/12/landing-page-status`).flush({ measurementSystem: sent });
  expect((await status).measurementSystem).toBe(read);
});

it('does not carry one athlete’s performance answers over to the next that a coach acts as', () => {
  setUp();
  const auth = TestBed.inject(AuthService);
  const service = TestBed.inject(OnboardService);
  auth.enterCoachRunAs({ athleteId: 1 } as AthleteProfile, 'first', 'athlete');
  service.setPerformanceStatus({ type: 'bike', value: '333' });
  auth.enterCoachRunAs({ athleteId: 2 } as AthleteProfile, 'second', 'athlete');
  expect(service.getPerformanceStatus()).toBeNull();
});
