import { TestBed } from '@angular/core/testing';
import { firstValueFrom, type Observable } from 'rxjs';
import { refusal, setUp } from '#core/testing';
import { OnboardSharedService } from './onboard-shared.service';

it('tells a listener only what is raised after it came', () => {
  setUp();
  const shared = TestBed.inject(OnboardSharedService);
  const heard: unknown[] = [];
  shared.completeSection('personalInfo');
  shared.getSectionComplete().subscribe((key) => heard.push(key));
  shared.getOnChangeOnboardingStatus().subscribe((status) => heard.push(status));

  shared.completeSection('swimQorScore');
  shared.initiateStepFromOnBoardCard('bikeQorScore');
  shared.onChangeOnboardingStatus(null);
  expect(heard).toEqual(['swimQorScore', { currentStep: null }]);
});

const header = { accessToken: 'athlete-token' };

it.each([
  ['saveSwim', 'saveswim', {}],
  ['saveBike', 'savebike', {}],
  ['saveRun', 'saverun', {}],
  ['saveBasicInformation', 'save-basic-info', { header }],
  ['savePhysicalAttributes', 'save-physical-attributes', { header }],
] as const)('%s sends its record signed, and fails on a refusal', async (operation, path, around) => {
  const { http, signInAthlete } = setUp();
  signInAthlete();
  const record = { email: 'marta@example.com' };
  const save: Observable<unknown> = TestBed.inject(OnboardSharedService)[operation](record as never);
  const saved = firstValueFrom(save);

  const sent = http.expectOne(`/athletesvcs/onboard/user/${path}`);
  expect(sent.request.body).toEqual({ ...around, body: record });
  expect(sent.request.headers.get('Authorization')).toBe('Bearer athlete-token');
  sent.flush(refusal('Not now'));
  await expect(saved).rejects.toBeDefined();
});
