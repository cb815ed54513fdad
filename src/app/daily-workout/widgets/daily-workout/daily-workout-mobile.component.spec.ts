import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { answer, refusal, setUp } from '../../../core/testing';
import { aDay, aSession } from '../../../season-planner/testing';
import { DailyWorkoutMobileComponent } from './daily-workout-mobile.component';

it("in the coach's portal shows one notified session after the other, and leaves the address alone", async () => {
  const { http, signInAthlete } = setUp();
  signInAthlete();
  const fixture = TestBed.createComponent(DailyWorkoutMobileComponent);
  const screen: HTMLElement = fixture.nativeElement;
  const dayOf = (id: number) => http.expectOne(({ urlWithParams }) => urlWithParams.includes(`sessionId=${id}&`));
  const shows = (text: string) => vi.waitFor(() => expect(screen.textContent).toContain(text));

  fixture.componentRef.setInput('coachNotificationSessionId', 7);
  TestBed.tick();
  expect(screen.textContent).toBe('');
  dayOf(7).flush(refusal('Gone'));
  await shows('Data Unavailable Due To Removal Of Session');
  expect(document.querySelector('[role=dialog]')).toBeNull();

  fixture.componentRef.setInput('coachNotificationSessionId', 8);
  void fixture.componentInstance.getDay();
  const notified = aSession({ sessionId: '8', sessionZoneLabel: 'Hill Repeats', myNotes: ['', 'Heavy%20legs'] });
  dayOf(8).flush(answer(aDay({ sessions: [aSession(), notified] })));
  await shows('Hill Repeats');
  expect(screen.querySelector('textarea')?.value).toBe('Heavy legs');
  expect(screen.querySelectorAll('app-day-header .btn, aside')).toHaveLength(0);
  expect(TestBed.inject(Router).url).toBe('/');
});
