import { TestBed } from '@angular/core/testing';
import { painted, setUp } from '#core/testing';
import type { ScheduledSession } from '#schedule/schedule.records';
import { aSession } from '#schedule/testing';
import { DayStore } from '../../day-store';
import { parsePrescribedProfile } from './prescribed-profile';
import { getPrescribedProfileSegmentText } from './segment-text';
import { SessionProfileComponent } from './session-profile.component';

const file = (steps: string) => `<workout_file><workout><!-- steps -->${steps}</workout></workout_file>`;
const steady = (power: string, seconds: number) => `<SteadyState Duration="${seconds}" Power="${power}"/>`;

describe('reading a workout file', () => {
  it('finds the zones of a ride by the number, however it is written', () => {
    const steps = steady('0.55', 600) + steady('0.80', 300) + steady('1', 1200) + '<Ramp Duration="60"/><IntervalsT/>';
    const { totalDuration, segments } = parsePrescribedProfile(file(steps), 'bike')!;
    expect([totalDuration, segments.map(({ zoneType }) => zoneType).join()]).toEqual([2160, 'z1,z2,z4,z1,z1']);
  });

  it.each(['', '{"header":{}}', '<workout_file/>', '<workout><SteadyState'])('finds no workout in %j', (text) =>
    expect(parsePrescribedProfile(text, 'run')).toBeUndefined(),
  );

  it.each([
    [2, 100, 'Rest', 'z0', 'Rest 2min'],
    [1, 30, '', 'z0', 'Rest'],
    [1, 50, '', 'z1', '50yds @|2:05'],
    [1, 200, 'Kick', 'z1', '200yds Kick'],
    [1, 200, 'Your choice', 'z1', 'Your choice|2min @|> 2:01'],
    [1, 200, 'Easy', 'z1', '200yds @|> 2:01'],
    [2, 200, 'Warmup', 'z2', 'Warmup|2min @|2:05'],
    [4, 100, 'Fast', 'z4', '100yds @|2:05'],
  ])('explains a swim step in zone %i over %i named %j', (zone, distance, message, zoneType, expected) => {
    setUp();
    const event = message && `<textevent message="${message}"/>`;
    const step = `<SteadyState Duration="120" Zone="${zone}" Distance="${distance}">${event}</SteadyState>`;
    const segment = parsePrescribedProfile(file(step), 'swim')!.segments[0]!;
    const values = { start: '2:10', target: '2:05', end: '2:01' };
    const { lines, range } = getPrescribedProfileSegmentText(segment, values, 'yds');
    expect([segment.zoneType, [...lines, range?.target ?? []].flat().join('|')]).toEqual([zoneType, expected]);
  });
});

describe('SessionProfileComponent', () => {
  function start() {
    const { http } = setUp({ provide: DayStore, useValue: {} });
    const fixture = TestBed.createComponent(SessionProfileComponent);
    const element = fixture.nativeElement as HTMLElement;
    const request = (ending: string) => http.expectOne(({ url }) => url.endsWith(ending));
    return {
      http,
      request,
      element,
      settled: () => fixture.whenStable(),
      bars: () => [...element.querySelectorAll('[role=img]')].map((bar) => bar.classList[0]),
      async show(session: ScheduledSession) {
        fixture.componentRef.setInput('session', session);
        await painted();
      },
      allow: (id: string, allowed = 'true') => request(`${id}/workouts`).flush({ isWorkoutDownloadAllowed: allowed }),
    };
  }

  it("never shows another session's bars, and fetches a session's own once", async () => {
    const { http, request, show, allow, bars, settled } = start();
    const first = aSession({ sessionId: '1' });
    await show(first);
    allow('1');
    request('1/workout/export').flush(new Blob([file(steady('0.73', 600) + steady('1.0', 300))]));
    await settled();
    expect(bars()).toEqual(['z1', 'z4']);

    await show(aSession({ sessionId: '2' }));
    expect(bars()).toEqual([]);
    const late = request('2/workouts');

    await show(first);
    expect([bars(), late.cancelled]).toEqual([['z1', 'z4'], true]);
    http.verify();
  });

  it('shows the switch alone for strength, and for a workout that may not be downloaded', async () => {
    const { http, show, allow, element, settled } = start();
    await show(aSession({ sessionType: 'strength' }));
    http.verify();
    await show(aSession({ sessionId: '2' }));
    allow('2', 'false');
    await settled();
    http.verify();
    expect([...element.children].map(({ localName }) => localName)).toEqual(['lib-segmented-control-toggle']);
  });
});
