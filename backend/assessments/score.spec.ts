import { expect, it } from 'vitest';
import { levelOf } from '#assessments/score-levels';
import { secondsOfClock } from '../kit/clock.ts';
import { scoreOf, scoresOf } from './score.ts';
import { type Result, thresholdOf } from './thresholds.ts';

const RESULTS = {
  meters: (secondsPer100: number): Result => ({ sport: 'swim', course: 'scm', test: 'MANUAL', secondsPer100 }),
  yards: (secondsPer100: number): Result => ({ sport: 'swim', course: 'scy', test: 'MANUAL', secondsPer100 }),
  '15 mi': (seconds: number): Result => ({ sport: 'bike', test: 'tt_15m', seconds }),
  '25 km': (seconds: number): Result => ({ sport: 'bike', test: 'tt_25k', seconds }),
  '5 km': (seconds: number): Result => ({ sport: 'run', test: 'tt_5k', seconds }),
  '10 km': (seconds: number): Result => ({ sport: 'run', test: 'tt_10k', seconds }),
};
const score = (kind: keyof typeof RESULTS, seconds: number) => scoreOf(thresholdOf(RESULTS[kind](seconds), 70), 70);

it.each([
  ['meters', '2:51 2:34 1:58 1:37 1:27 1:06'],
  ['yards', '2:36 2:20 1:47 1:28 1:19 1:00'],
  ['15 mi', '1:17:30 55:00 45:00 40:30 38:00 32:30'],
  ['25 km', '1:20:19 56:00 45:45 41:55 39:05 33:44'],
  ['5 km', '30:31 27:30 22:15 19:30 18:10 15:00'],
  ['10 km', '1:04:01 57:30 46:30 41:00 38:00 31:00'],
] as const)('scores the middle time of each level inside it: %s', (kind, times) => {
  const levels = times.split(' ').map((time) => levelOf(score(kind, secondsOfClock(time))));
  expect(levels).toEqual(['Novice', 'Developing', 'Intermediate', 'Competitive', 'Highly Competitive', 'Elite']);
});

it.each([
  ['meters', 1],
  ['5 km', 1],
  // However slow, a ride counts as at least 1 W/kg, which scores 27.
  ['15 mi', 27],
] as const)('never scores faster less: %s, from 100 down to %i', (kind, lowest) => {
  const scores = Array.from({ length: 6000 }, (_, index) => score(kind, 30 + index));
  expect(scores).toEqual(scores.toSorted((one, other) => other - one));
  expect([scores[0], scores.at(-1)]).toEqual([100, lowest]);
});

it.each([
  [{ gender: 'm', dob: '01/01/1996' }, 1500],
  [{}, 1500],
  [{ gender: 'f' }, 1500 * 0.9],
  [{ gender: 'f', dob: '01/01/1966' }, 1500 * 0.9 * 0.825],
] as const)('equalizes 25 minutes over 5 km for %o as %d seconds', (person, seconds) => {
  const { qor, equalizedQor } = scoresOf(thresholdOf(RESULTS['5 km'](1500), 70), 70, person, '2026-05-13');
  expect([qor, equalizedQor]).toEqual([46, score('5 km', seconds)]);
});
