import { expect, it } from 'vitest';
import { checkPredicateRules, inWeekOrder, withSlotEdits, withSlotMoved } from './schedule-slots';
import type { DaySchedule } from './weekly-schedule.records';

const DAYS = ['MONDAY', 'TUESDAY', 'WEDNESDAY', 'THURSDAY', 'FRIDAY', 'SATURDAY', 'SUNDAY'];

/** Creates a week from a sketch like "swim2 run1||bike3||||". Priorities are strings, which the back end may send. */
const weekOf = (sketch: string) =>
  sketch.split('|').map((slots, day) => ({
    day: DAYS[day],
    sessions: [...slots.matchAll(/([a-z]+)(\d)/g)].map(([, discipline, priority]) => ({ discipline, priority })),
  })) as unknown as DaySchedule[];

it.each([
  ['its own day', 'swim1||||||', 0, 0, false],
  ['a free day', 'swim1||||||', 0, 1, true],
  ['a day with the same sport', 'run5|run3|||run4||', 0, 1, false],
  ['the hard ride to the long run', 'bike2||||||run1', 0, 6, false],
  ['the hard run to the long ride', 'run2|||||bike1|', 0, 5, false],
  ['an easy run to the long ride', 'run5|||||bike1|', 0, 5, true],
  ['the third run away from the long ride', '|||||run3 bike1|', 5, 2, false],
  ['the third run from elsewhere', 'run3|||||bike1|', 0, 2, true],
  ['the fourth run away from the hard ride', '|run4 bike2|||||', 1, 3, false],
  ['one of two swims next to the other', 'swim1|||||swim2|', 5, 1, false],
  ['the same across the weekend', 'swim1|||||swim2|', 5, 6, false],
  ['one of three swims next to another', 'swim1||swim3|||swim2|', 5, 6, true],
])('a drop on %s', (_, sketch, day, toDay, isAccepted) => {
  const week = weekOf(sketch);
  expect(checkPredicateRules(week, week, { day, index: 0 }, toDay)).toBe(isAccepted);
});

it('a day takes back only the slot of a sport that it had', () => {
  const [stored, edited] = [weekOf('swim2||||swim3||swim1'), weekOf('||swim2||swim3||swim1')];
  expect(checkPredicateRules(edited, stored, { day: 4, index: 0 }, 0)).toBe(false);
  expect(checkPredicateRules(edited, stored, { day: 2, index: 0 }, 0)).toBe(true);
});

it.each([
  ['the hard ride takes its run along', 2, '|swim1||run2 bike2 run4 strength1|||'],
  ['another slot goes alone', 1, '|run4 bike2||run2 swim1 strength1|||'],
])('%s', (_, index, result) => {
  const week = weekOf('|run4 swim1 bike2||run2 strength1|||');
  expect(withSlotMoved(week, { day: 1, index }, { day: 3, index: 1 })).toEqual(weekOf(result));
});

it.each([
  ['moved elsewhere', '|swim1|||run2|bike2|', '||swim1||run2|bike2|'],
  ['taken out', '|||run2||bike2|', '|||run2||bike2|'],
])('keeps what another device has %s since a slot was moved', (_, stored, result) => {
  const before = weekOf('|swim1||run2||bike2|');
  expect(withSlotEdits(weekOf(stored), before, weekOf('||swim1|run2||bike2|'))).toEqual(weekOf(result));
});

it('orders the days, and keeps what else came with them', () => {
  const answer = [
    { day: 'SUNDAY', sessions: null, id: 7 },
    { day: 'MONDAY', sessions: [] },
  ];
  expect(inWeekOrder(answer as DaySchedule[])).toEqual([answer[1], { day: 'SUNDAY', sessions: [], id: 7 }]);
});
