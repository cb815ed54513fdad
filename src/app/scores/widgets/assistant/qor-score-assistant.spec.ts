import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { type Observable, of, throwError } from 'rxjs';
import { MessagesService } from '#core/dialogs/messages.service';
import { setUp } from '#core/testing';
import { OnboardSharedService } from '#sign-in/onboard-shared.service';
import type { QorScoreAssistant } from './qor-score-assistant';
import {
  BikeQorScoreAssistantComponent as Bike,
  RunQorScoreAssistantComponent as Run,
  SwimQorScoreAssistantComponent as Swim,
} from './qor-score-assistants.component';

const SCORE = { qor: 41, equalizedQor: 52, performanceLevel: 'Developing', equalizedPerformanceLevel: 'Intermediate' };
const MEMBER = { email: 'marta@example.com', weight: 61 };

function open(
  assistant: Type<QorScoreAssistant>,
  { saved = of({}) as Observable<unknown>, score = SCORE as unknown } = {},
) {
  const shared = {
    saveSwim: vi.fn(() => saved),
    saveBike: vi.fn(() => saved),
    saveRun: vi.fn(() => saved),
    getMostRecentAssess: vi.fn(() => of(score)),
    completeSection: vi.fn(),
  };
  setUp({ provide: OnboardSharedService, useValue: shared }).signInAthlete(MEMBER);
  const fixture = TestBed.createComponent(assistant);
  fixture.detectChanges();

  const all = (selector: string) => [...(fixture.nativeElement as HTMLElement).querySelectorAll<HTMLElement>(selector)];
  async function wait(ms: number) {
    await vi.advanceTimersByTimeAsync(ms);
    fixture.detectChanges();
  }
  const choose = (index: number) => all('.answers button:enabled')[index]!.click();
  /** Answers the three questions, and returns right after the last answer. */
  async function answer(metric: number, time: number, longest: number) {
    await wait(4000);
    choose(metric);
    await wait(4000);
    choose(time);
    await wait(6000);
    choose(longest);
  }
  return { fixture, shared, all, wait, choose, answer, rows: () => all('.message[id]') };
}

beforeEach(() => {
  vi.useFakeTimers();
  // Report reduced motion, so that the mascot's animation isn't loaded. It needs a canvas, which the tests don't have.
  vi.stubGlobal('matchMedia', () => ({ matches: true, addListener: vi.fn(), removeListener: vi.fn() }));
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe = vi.fn();
      disconnect = vi.fn();
    },
  );
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

it('keeps its pauses, and takes one answer to each question', async () => {
  const { fixture, shared, all, wait, choose, rows } = open(Swim);
  async function expectRows(...pauses: number[]) {
    for (const ms of pauses) {
      const before = rows().length;
      await wait(ms - 1);
      expect(rows()).toHaveLength(before);
      expect(all('lib-bouncing-dots')).toHaveLength(1);
      await wait(1);
      expect(rows()).toHaveLength(before + 1);
    }
  }

  await expectRows(2000, 2000);
  expect(all('.is-current, lib-bouncing-dots')).toEqual([]);
  choose(1);
  choose(0);
  await expectRows(2000);
  all('lib-animated-tool-tip > p')[0]!.click();
  await expectRows(2000);
  expect(all('.selected').map(({ textContent }) => textContent.trim())).toEqual(['Meters']);
  expect(all('.is-current > .message')).toEqual(rows().slice(3));
  choose(1);
  await expectRows(2000, 2000, 2000);
  choose(1);
  await expectRows(2000, 2000, 4000, 6000, 2000);
  expect(shared.saveSwim).toHaveBeenCalledOnce();
  expect(rows().at(-1)!.querySelector('p')!.innerHTML).toBe('I earned a <b>52</b> SwimQor score!');

  const left = vi.fn();
  fixture.componentInstance.navigateToDashboard.subscribe(left);
  rows().at(-1)!.querySelector('button')!.click();
  expect(left).toHaveBeenCalledOnce();
});

it.each([
  [
    'swim',
    Swim,
    [0, 2, 0],
    '100 yards',
    '1:45',
    '00:30:00',
    'best 100 yard swim effort',
    '02:00 - 02:30 to swim 100 yards',
  ],
  [
    'swim',
    Swim,
    [1, 1, 4],
    '100 meters',
    '1:28',
    '03:00:00',
    'best 100 meter swim effort',
    '02:15 - 02:45 to swim 100 meters',
  ],
  [
    'bike',
    Bike,
    [0, 2, 1],
    '15 miles',
    '01:10:00',
    '01:15:00',
    'best 15 mile bike effort',
    '01:30:00 to bike 15 miles',
  ],
  ['bike', Bike, [1, 4, 3], '25 kilometers', '01:40:00', '03:30:00', 'best 25 kilometer bike', 'to bike 25 kilometers'],
  ['run', Run, [0, 0, 2], '5 kilometers', '00:20:00', '01:30:00', 'fastest 5k (3.1mi) run', '00:40:00 to run a 5k'],
  ['run', Run, [1, 1, 1], '10 kilometers', '00:40:00', '00:45:00', 'fastest 10k (6.2mi) run', '01:15:00 to run a 10k'],
] as const)(
  'asks and saves %s (%#)',
  async (discipline, assistant, [metric, time, longest], distance, best, duration, question, tip) => {
    const { fixture, shared, answer, wait, rows } = open(assistant);
    await answer(metric, time, longest);
    await wait(16_000);

    expect(rows()[3]!.textContent).toContain(question);
    expect(rows()[3]!.textContent).toContain(tip);
    expect((fixture.nativeElement as HTMLElement).textContent).not.toMatch(/{{|qorScoreAssistant|undefined/);
    expect({ swim: shared.saveSwim, bike: shared.saveBike, run: shared.saveRun }[discipline]).toHaveBeenCalledWith({
      ...MEMBER,
      [`${discipline}Distance`]: distance,
      [discipline === 'swim' ? 'thresholdValue' : `${discipline}DistanceTime`]: best,
      [`${discipline}DurationLongestSession`]: duration,
      [`${discipline}HoursPerWeek`]: '',
    });
    expect(shared.getMostRecentAssess).toHaveBeenCalledWith(discipline);
    expect(shared.completeSection).not.toHaveBeenCalled();
  },
);

it.each([
  ['a failed save', { saved: throwError(() => new Error('refused')) }],
  ['no assessment', { score: null }],
  ['a score that is no number', { score: { ...SCORE, equalizedQor: '<img src="x">' } }],
])('stops at %s, and shows no score', async (_case, backEnd) => {
  const showError = vi.spyOn(MessagesService.prototype, 'defaultErrorModalMessage').mockReturnValue(undefined as never);
  const { all, answer, wait, rows } = open(Run, backEnd);
  await answer(0, 0, 0);
  await wait(20_000);

  expect(showError.mock.calls.map(([message]) => message)).toEqual([
    'Error occurred while processing the request INITIATE_QOR_SCORE_GENERATION',
  ]);
  expect(rows().at(-1)!.id).toBe('INITIATE_QOR_SCORE_GENERATION');
  expect(all('lib-bouncing-dots')).toEqual([]);
});

it('saves and tells the checklist when it is closed after the last answer', async () => {
  const { fixture, shared, answer } = open(Run);
  await answer(0, 0, 0);
  fixture.destroy();
  await vi.advanceTimersByTimeAsync(20_000);

  expect(shared.saveRun).toHaveBeenCalledOnce();
  expect(shared.completeSection.mock.calls).toEqual([['runQorScore']]);
});
