import { expect, it } from 'vitest';
import { executionScore } from '../schedule/scores.ts';
import { SWIM_DRILLS } from './lines.ts';
import { prescribe, usualSeconds } from './prescribe.ts';
import { ARTICLES, resourcesFor } from './resources.ts';
import { STACKS } from './stacks.ts';
import { secondsOf, stepsOf, unrolled, zoneSecondsOf } from './workout.ts';

const everyPrescription = STACKS.flatMap((stack) =>
  [1, 5, 10].map((level) => {
    const seconds = usualSeconds(stack.id, level);
    const setting = {
      speed: stack.discipline === 'swim' ? 0.82 : 3.3,
      warmUpMinutes: 5 + level,
      warmUpImpact: 1 + (level % 7),
      poolSchool: level === 10,
    };
    return { stack, level, seconds, ...prescribe({ stackId: stack.id, level, seconds, ...setting }) };
  }),
);

it('fills the time of every stack at every level, with work in its own zone', () => {
  for (const { stack, level, seconds, workout } of everyPrescription) {
    const steps = stepsOf(workout);
    expect(secondsOf(steps), `${stack.id} ${level}`).toBe(seconds);
    expect(zoneSecondsOf(steps)[stack.zone - 1], `${stack.id} ${level}`).toBeGreaterThan(0);
  }
});

it('explains every drill that it names, and names every article somewhere', () => {
  const named = new Set<string>();
  const drills = Object.values(SWIM_DRILLS).map((drill) =>
    prescribe({ stackId: 'S.Endurance', level: 1, seconds: 2400, drill }),
  );
  for (const { texts } of [...everyPrescription, ...drills]) {
    const phrases = resourcesFor(texts).flatMap(({ searchPhrases }) => searchPhrases);
    expect(phrases).toEqual(
      expect.arrayContaining(
        Object.values(texts)
          .join()
          .match(/\[.*?]/g) ?? [],
      ),
    );
    for (const phrase of phrases) named.add(phrase);
  }
  expect(named.size).toBe(ARTICLES.length);
});

it.each([
  [90, '4 × 8 min', 90],
  [55, '2 × 8 min', 55],
  [10, '1 × 8 min', 28],
])('drops repeats to fit %i minutes', (minutes, set, taken) => {
  const { texts, workout } = prescribe({ stackId: 'B.Threshold', level: 5, seconds: minutes * 60 });
  expect([texts.mainSet.slice(0, 9), secondsOf(stepsOf(workout)) / 60]).toEqual([set, taken]);
});

it.each([
  [{ stackId: 'B.Long', level: 5, seconds: 45 * 60 }, 2],
  [{ stackId: 'B.Long', level: 5, seconds: 75 * 60 }, 2],
  [{ stackId: 'R.Easy', level: 10, seconds: 20 * 60 }, 2],
  [{ stackId: 'S.Threshold', level: 1, seconds: 25 * 60, speed: 100 / 195 }, 4],
  [{ stackId: 'S.Speed', level: 1, seconds: 20 * 60, speed: 100 / 120 }, 5],
])('keeps the purpose of a short session: %o', (recipe, zone) => {
  const mainSet = zoneSecondsOf(unrolled(prescribe(recipe).workout.mainSet));
  expect(mainSet[zone - 1]).toBeGreaterThan(recipe.seconds / 3);
  expect(mainSet[zone - 1]).toBe(Math.max(...mainSet));
});

it.each([
  [3, '1:30 min'],
  [5, '1:10 min'],
  [7, '1 min'],
])("lets a coach's level %i tell where no further repeat fits", (level, rest) => {
  const { texts, workout } = prescribe({ stackId: 'R.Threshold', level, seconds: 2700, isByCoach: true });
  expect(texts.mainSet).toMatch(new RegExp(`^4 × 5 min.* ${rest} easy`));
  expect(secondsOf(stepsOf(workout))).toBe(2700);
});

it('scores a session the lower, the further it strays from its zones', () => {
  const scores = [
    [20, 0, 0, 30, 0, 0],
    [20, 0, 30, 0, 0, 0],
    [20, 30, 0, 0, 0, 0],
    [10, 0, 0, 0, 0, 0],
    [0, 0, 0, 0, 0, 300],
  ].map((actual) => executionScore([20, 0, 0, 30, 0, 0], actual));
  expect(scores).toEqual([100, 70, 40, 5, 7]);
});
