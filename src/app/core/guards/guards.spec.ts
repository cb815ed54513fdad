import { Dialog } from '@angular/cdk/dialog';
import { TestBed } from '@angular/core/testing';
import type { CoachPreferences } from '../profile/profile.records';
import { answer, setUp } from '../testing';
import { EuConsentService } from './eu-consent.service';
import { coachLandingPage } from './guards';

it.each([
  [1, 0],
  ['1', 0],
  ['0', 1],
  [null, 1],
])('a stored consent of %j opens %d dialogs', (euConsentAgreed, count) => {
  const { http, signInAthlete } = setUp();
  signInAthlete();

  TestBed.inject(EuConsentService).askIfMissing();
  http.expectOne('/athletesvcs/member/security').flush(answer({ euConsentAgreed }));

  expect(TestBed.inject(Dialog).openDialogs).toHaveLength(count);
});

it.each([
  ['ATHLETES', '/coach/coachAthletes'],
  ['', '/coach'],
  ['CALENDAR', '/coach'],
])('a coach whose landing page is %j starts on %s', (landingPage, page) => {
  expect(coachLandingPage({ coachPreferencesRes: { landingPage } as CoachPreferences })).toBe(page);
});
