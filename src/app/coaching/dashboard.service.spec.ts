import { TestBed } from '@angular/core/testing';
import type { Observable } from 'rxjs';
import { ATHLETE, setUp } from '#core/testing';
import { DashboardService } from './dashboard.service';

it.each<[string, (service: DashboardService) => Observable<unknown>, object]>([
  [
    'onboardsearch?activeSubscriptionsOnly=false',
    (service) => service.getCoaches(' da'),
    { athleteId: ATHLETE.athleteId, searchString: ' da' },
  ],
  [
    'save-referring-coach',
    (service) => service.saveReferringCoach(5),
    { memberId: ATHLETE.athleteId, referringCoachId: 5 },
  ],
])('signs %s, although its path looks public', (ending, ask, body) => {
  const { http, auth, signInCoach } = setUp();
  signInCoach();
  auth.enterCoachRunAs(ATHLETE, 'athlete-token', 'athlete');
  ask(TestBed.inject(DashboardService)).subscribe();

  const { request } = http.expectOne(({ urlWithParams }) => urlWithParams.endsWith(ending));
  expect(request.headers.get('Authorization')).toBe('Bearer athlete-token');
  expect(request.body).toEqual({ header: { accessToken: 'athlete-token' }, body });
});
