import { levelOf, scoreImageOf } from './score-levels';

it.each([
  [1, 'Beginner', 1],
  [15, 'Beginner', 2],
  [16, 'Novice', 2],
  [30, 'Novice', 3],
  [31, 'Developing', 4],
  [64, 'Competitive', 11],
  [100, 'Elite', 18],
] as const)('a score of %i is %s, with picture %i', (score, level, picture) => {
  expect(levelOf(score)).toBe(level);
  expect(scoreImageOf(level, score)).toBe(`/assets/img/qor-scores/score-${picture}.svg`);
});

it('keeps the picture inside the level when the score lies outside', () => {
  expect([0, 99].map((score) => /\d+/.exec(scoreImageOf('Developing', score))?.[0])).toEqual(['4', '6']);
});
