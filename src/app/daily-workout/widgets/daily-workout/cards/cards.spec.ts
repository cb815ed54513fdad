import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ATHLETE, setUp } from '#core/testing';
import { aCompletedSession, aSession, aZone } from '#schedule/testing';
import { DayStore } from '../day-store';
import { DailyActualsComponent } from './daily-actuals.component';
import { DailyPlannedComponent } from './daily-planned.component';

const sessionNotes = [{ title: 'Pacing', content: 'Start slowly.' }];

function show(card: Type<unknown>, inputs: Record<string, unknown>) {
  setUp({ provide: DayStore, useValue: { stayWhile: vi.fn() } }).signInAthlete();
  vi.useFakeTimers();
  const fixture = TestBed.createComponent(card);
  const set = (values: Record<string, unknown>) => {
    for (const [name, value] of Object.entries(values)) fixture.componentRef.setInput(name, value);
    vi.advanceTimersByTime(50);
    TestBed.tick();
  };
  set({ profile: ATHLETE, ...inputs });
  const all = (selector: string) => [...(fixture.nativeElement as HTMLElement).querySelectorAll<HTMLElement>(selector)];
  return { set, all, textsOf: (selector: string) => all(selector).map(({ textContent }) => textContent.trim()) };
}

afterEach(() => vi.useRealTimers());

describe('the planned card', () => {
  it.each([
    ['expanded', { defaultSessionView: 'EXPANDED' }, 'run', ['Warmup', 'Cool Down', 'Pacing', 'Notes'], 1],
    ['for another sport', { defaultSessionView: 'EXPANDED' }, 'other', ['Pacing', 'Notes'], 0],
    ['before the view is known', {}, 'run', ['Notes'], 1],
    ["in the coach's portal", { defaultSessionView: 'SESSION', isCoachNotification: true }, 'run', ['Pacing'], 1],
  ])('has its parts %s', (_, inputs, sessionType, headings, tables) => {
    const sessionDetail = { warmUp: 'Jog', mainSet: '', coolDown: 'Walk' };
    const { all, textsOf } = show(DailyPlannedComponent, {
      ...inputs,
      session: aSession({ sessionType, sessionNotes, sessionDetail }),
    });
    expect([textsOf('h3'), all('table').length]).toEqual([headings, tables]);
  });

  it("falls back to the main set when a swim's cool-down is no longer offered", () => {
    const { set, all, textsOf } = show(DailyPlannedComponent, {
      defaultSessionView: 'SESSION',
      session: aSession({ sessionType: 'swim' }),
    });
    all('app-prescription button')[2]!.click();
    set({});
    expect(textsOf('app-prescription p')).toEqual(['10 min easy']);
    set({ session: aSession({ sessionId: '2' }) });
    expect(textsOf('app-prescription :is(button, p)')).toEqual(['Warmup', 'Main Set', '4 x 5 min @ Z4']);
  });

  it('tells how to get heart-rate zones where there are none', () => {
    const zones = (['z1', 'z2', 'z3', 'z4'] as const).map((zoneType) => aZone({ zoneType, hr: '' }));
    const { textsOf } = show(DailyPlannedComponent, {
      session: aSession({ zones, plannedULV: { intensityType: 'HR', ulv: 40 } }),
    });
    expect(textsOf('a[href="/threshold-history"]')).toEqual(['Threshold History']);
  });
});

describe('the completed card', () => {
  it.each([
    [{}, 2],
    [{ isSessionAutoCreated: true }, 1],
    [{ sessionType: 'other' }, 1],
    [{ sessionType: 'other', sessionNotes }, 2],
  ])('compares %j with its plan, if it had one, and keeps the coach’s note', (session, sections) => {
    const { all } = show(DailyActualsComponent, { session: aCompletedSession(session), isCoachNotification: true });
    expect(all('.card')).toHaveLength(sections);
  });
});
