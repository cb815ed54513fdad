import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of } from 'rxjs';
import { beforeEach, expect, it, vi } from 'vitest';
import { type Coordinates, GeolocationService } from '#core/position/geolocation.service';
import { answer, setUp } from '#core/testing';
import { DailyMetricsService } from './daily-metrics.service';
import type { MapPoint, SessionPatch } from './schedule-request.records';
import { WeeklyService } from './weekly.service';

let weekly: WeeklyService;
let http: ReturnType<typeof setUp>['http'];
const positionIfAllowed = vi.fn();

beforeEach(() => {
  const test = setUp({ provide: GeolocationService, useValue: { positionIfAllowed } });
  test.signInAthlete();
  http = test.http;
  weekly = TestBed.inject(WeeklyService);
});

const sent = () => http.expectOne(() => true);

it('delivers a day without a schedule as an empty one of the date asked for', async () => {
  const day = firstValueFrom(weekly.getNextDate('2026-05-03'));
  const request = sent();
  expect(request.request.urlWithParams).toContain('dayDetails?date=2026-05-03&latitude=null&longitude=null');
  request.flush(answer({}));
  expect(await day).toEqual({ date: '05/03/2026', noData: true, sessions: [], unlinkedFiles: [] });
});

const here = { latitude: 48, longitude: 7 };

it.each<[string, SessionPatch, MapPoint | null, Coordinates | null, object]>([
  ['a title', { title: 'Hills' }, null, here, {}],
  ['a named place that was left alone', { location: 'Austin, TX', indoor: 'false' }, null, here, {}],
  ['a chosen place', { location: 'Oslo' }, { lat: 0, lng: 10 }, here, { latitude: 0, longitude: 10 }],
  ['the current place', { location: 'CURRENT' }, null, here, here],
  ['a device without a position', { indoor: 'true' }, null, null, { latitude: null, longitude: null }],
])('sends the right coordinates with %s', (_, patch, point, position, coordinates) => {
  positionIfAllowed.mockReturnValue(of(position));
  weekly.updateDayData(patch, '4711', point).subscribe();
  expect(sent().request.body).toEqual({ ...patch, athleteId: 12, sessionId: '4711', ...coordinates });
});

it('delivers the scores newest first, in whatever order and form they arrive', async () => {
  const scores = firstValueFrom(weekly.multiWeekScores('2026-01-05', 4));
  const forms = [undefined, null, '85', 0];
  for (const request of http.match(() => true).reverse()) {
    const weekStart = request.request.body.body.weekStartDate;
    request.flush(answer({ weeks: [{ weekStart, achievements: forms.pop() }] }));
  }
  expect((await scores).map((week) => [week?.weekStart, week?.achievements])).toEqual([
    ['01/05/2026', undefined],
    ['12/29/2025', undefined],
    ['12/22/2025', 85],
    ['12/15/2025', 0],
  ]);
});

it('keeps the tracked metrics, and does not pass a failed read off as none', async () => {
  const metricsService = TestBed.inject(DailyMetricsService);
  const read = () =>
    firstValueFrom(metricsService.getMetricsToDisplay({ trackList: ['2'], displayList: [] }, '2026-05-03'));
  const metrics = read();
  const request = sent();
  expect(request.request.params.get('date')).toBe('05/03/2026');
  request.flush(answer({ metrics: [1, 2].map((metricId) => ({ metricId, values: ['"Low"'] })) }));
  expect(await metrics).toEqual([{ metricId: 2, values: ['Low'], editable: false, isSelected: true, model: '' }]);

  const failing = read();
  sent().error(new ProgressEvent('error'));
  await expect(failing).rejects.toBeDefined();
});

it("builds the athlete's and the coach's new session", () => {
  const common = { sessionTime: '07:30AM', plannedTotal: 1800, location: 'Home' };
  weekly.add('2026-05-03', { ...common, sessionType: 'run', sessionDetail: {}, indoor: true }, 7).subscribe();
  expect(sent().request.body.body).toMatchObject({
    date: '05/03/2026',
    sessionZoneLabel: 'RUN Session',
    indoor: 'true',
    isAthleteCreated: true,
    isCoachCreated: false,
  });

  weekly.addCoachBlankSession({ ...common, sessionType: 'BIKE', date: '05/03/2026', warmUpImpact: 2 }).subscribe();
  expect(sent().request.body.body).toMatchObject({
    sessionType: 'bike',
    sessionName: 'BIKE',
    image: 'images/bike-new.png',
    warmUpImpact: '2',
    isAthleteCreated: false,
    isCoachCreated: true,
  });
});

it('keeps a typed user name inside its path segment', () => {
  weekly.updateFitUserName(12, '../a?b#c').subscribe();
  expect(sent().request.url).toMatch(/fit-profile\/12\/\.\.%2Fa%3Fb%23c$/);
});
