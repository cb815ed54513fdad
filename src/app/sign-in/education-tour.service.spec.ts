import { TestBed } from '@angular/core/testing';
import { setUp } from '#core/testing';
import { EducationTourService } from './education-tour.service';

it('relays the course of a tour, and dismisses it for the member', () => {
  const { http, signInAthlete } = setUp();
  signInAthlete();
  const tours = TestBed.inject(EducationTourService);
  const heard: unknown[] = [];
  tours.getStartEducationTourService().subscribe((tour) => heard.push(tour));
  tours.getStartedEducationTourService().subscribe(() => heard.push('started'));
  tours.getEndEducationTourService().subscribe(() => heard.push('ended'));

  tours.startEducationTour(['menu'], true);
  tours.startedEducationTour();
  tours.endEducationTour();
  tours.dismissEducationTour(12).subscribe();

  expect(heard).toEqual([{ tourSteps: ['menu'], showOnlyOnThisPage: true }, 'started', 'ended']);
  const { request } = http.expectOne('/athletesvcs/onboard/user/12/dismiss-education-tour');
  expect([request.body, request.headers.get('Authorization')]).toEqual([{}, 'Bearer athlete-token']);
});
