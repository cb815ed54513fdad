import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { Freshness } from '#core/http/freshness';
import { answer, refusal, setUp } from '#core/testing';
import { NotificationsService } from '#gamification/notifications.service';
import { aDay, aSession } from '#schedule/testing';
import { WeeklySingleDayComponent } from './weekly-single-day.component';

/** Opens the page on Sunday, 17 March 2024, with its week loaded. */
async function open() {
  const { http, signInAthlete } = setUp();
  signInAthlete();
  await TestBed.inject(Router).navigate([], { queryParams: { minDate: 'Sun Mar 17 2024 23:30:00 GMT+0100' } });
  const host: HTMLElement = TestBed.createComponent(WeeklySingleDayComponent).nativeElement;
  const weekRequest = () =>
    http.expectOne(({ urlWithParams }) => urlWithParams.endsWith('fromDate=2024-03-11&toDate=2024-03-17'));
  const texts = (selector: string) => {
    TestBed.tick();
    return [...host.querySelectorAll(selector)].map((element) => element.textContent.trim());
  };

  const days = Array.from({ length: 7 }, (_, index) =>
    aDay({ sessions: [aSession({ sessionZoneLabel: `Run ${index}` })] }),
  );
  weekRequest().flush(answer({ weeks: [{ weekStart: '03/11/2024', days }] }));
  TestBed.tick();
  return { http, weekRequest, texts };
}

it('reloads once when all notes are marked read, and keeps the day on show even if that fails', async () => {
  const { weekRequest, texts } = await open();
  const rows = () => texts('.track > :not([aria-hidden]) a');
  TestBed.inject(NotificationsService).markAllNotificationsInCalendar.next();
  expect(rows()).toEqual(['Run 6']);

  weekRequest().flush(refusal('Not now'));
  expect(rows()).toEqual(['Run 6']);
  expect(texts('[role=alert]')).toHaveLength(1);
});

it('tells of a failure also where a renewal has taken the place of the reading that was awaited', async () => {
  const { weekRequest, texts } = await open();
  TestBed.inject(NotificationsService).markAllNotificationsInCalendar.next();
  const awaited = weekRequest();
  TestBed.inject(Freshness).tellChange();
  await new Promise((resolve) => setTimeout(resolve));
  expect(awaited.cancelled).toBe(true);
  weekRequest().flush(refusal('Not now'));
  expect(texts('[role=alert]')).toHaveLength(1);
});

it.each([
  [2, 'LOCKED', ['2']],
  [2, 'UNLOCKED', []],
  [0, 'LOCKED', []],
])('with %i unlocks and a perk that is %s, the banner counts %j', async (count, memberFeaturePerkStatus, badge) => {
  const { http, texts } = await open();
  http
    .expectOne(({ url }) => url.includes('member-feature-perk'))
    .flush({ featurePerkUnlocksAvailable: count, memberFeaturePerks: [{ id: 1, memberFeaturePerkStatus }] });
  await new Promise((resolve) => setTimeout(resolve));
  expect(texts('.dock .badge')).toEqual(badge);
});
