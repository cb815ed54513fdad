import { TestBed } from '@angular/core/testing';
import type { Inputs } from '#core/dialogs/dialog.service';
import { setUp } from '#core/testing';
import type { ScheduledSession } from '#schedule/schedule.records';
import { aCompletedSession, aDay, aSession } from '#schedule/testing';
import { DaySessionsMobileComponent } from './day-sessions-mobile.component';

const [LEFT, RIGHT] = [-80, 80];

function show(sessions: ScheduledSession[], inputs: Inputs<DaySessionsMobileComponent> = {}) {
  setUp().signInAthlete();
  const fixture = TestBed.createComponent(DaySessionsMobileComponent);
  for (const [name, value] of Object.entries({ day: aDay({ sessions }), sessionXP: null, ...inputs }))
    fixture.componentRef.setInput(name, value);
  TestBed.tick();
  const host: HTMLElement = fixture.nativeElement;
  const all = (selector: string) => [...host.querySelectorAll<HTMLElement>(selector)];
  /** Swipes over a row, and returns the captions of the menu that is open afterwards. */
  const swipe = (row: number, distance: number) => {
    for (const [type, clientX] of [
      ['touchstart', 0],
      ['touchend', distance],
    ] as const)
      all('.heading')[row]!.dispatchEvent(
        Object.assign(new Event(type), {
          touches: [{ clientX, clientY: 0 }],
          changedTouches: [{ clientX, clientY: 0 }],
        }),
      );
    TestBed.tick();
    return all('.slide-menu button').map((button) => button.textContent.trim());
  };
  return { rows: fixture.componentInstance, host, all, swipe };
}

it('lists what belongs in a row, and links all but races', () => {
  const sessions = [
    aSession({ sessionId: '1' }),
    aSession({ sessionId: '2', sessionType: 'race', racePriority: 'A', raceCompleted: true }),
    aSession({ sessionId: '3', multiSportWorkoutId: 9 }),
    aSession({ sessionId: '4', sessionType: 'race', racePriority: 'C' }),
  ];
  const { all, swipe } = show(sessions, { isRaceSessionCompleted: true });
  expect(all('app-session-title')).toHaveLength(2);
  expect(all('a').map((link) => link.getAttribute('href')?.split('?')[1])).toEqual(['day=05%2F13%2F2026&sessionId=1']);
  expect(swipe(0, LEFT)).toEqual([]);
});

it.each([
  ['an empty day', [], 'No sessions scheduled for today'],
  ['a day with only a C race', [aSession({ sessionType: 'race', racePriority: 'C' })], ''],
])('%s has no rows', (_name, sessions, text) => {
  expect(show(sessions).host.textContent.trim()).toBe(text);
});

describe('in the week list', () => {
  it.each([
    ['a planned run', aSession(), ['Move', 'Copy', 'Upload']],
    ['strength', aSession({ sessionType: 'strength' }), ['Move', 'Copy']],
    ['one from another week', aSession({ isFromDifferentWeek: 'true' }), ['Move', 'Copy', 'Restore', 'Upload']],
    ['a recorded one', aCompletedSession(), ['Copy', 'Unlink']],
  ])('a swipe opens the actions of %s, and the next closes them', (_name, session, captions) => {
    const { swipe } = show([session], { isWeeklySummary: true });
    expect([swipe(0, LEFT), swipe(0, LEFT)]).toEqual([captions, []]);
  });

  it('offers to delete only what the athlete may, and one menu at a time', () => {
    const own = aSession({ sessionId: '1', isAthleteCreated: 'true' });
    const { rows, all, swipe } = show([own, aSession()], { isWeeklySummary: true });
    const heard = vi.fn();
    rows.onSlide.subscribe(() => heard('refused'));
    rows.sessionAction.subscribe(heard);

    expect(swipe(1, RIGHT)).toEqual([]);
    swipe(1, LEFT);
    expect(swipe(0, RIGHT)).toEqual(['Delete']);
    all('.slide-menu button')[0]!.click();
    expect(heard.mock.calls.flat()).toEqual(['refused', { actionItem: 'delete', data: own }]);
  });
});
