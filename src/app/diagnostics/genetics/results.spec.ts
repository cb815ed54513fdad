import { effectBarsOf, getClosestPercentage, sanitizeResult } from './results';

it('steps the share of power down to a five', () =>
  expect([100, 99, '45.5', -1, 101, 'high'].map(getClosestPercentage)).toEqual([100, 95, 45, 0, 0, 0]));

it.each([
  ['Very Fast', 'very-high'],
  ['slow', 'low'],
  ['VERY LOW', 'very-low'],
  ['Moderate', 'medium'],
  ['../other', undefined],
  [3, undefined],
])('reads the level of %s', (result, level) => expect(sanitizeResult(result)).toBe(level));

it('marks the letters that the third genotype starts with', () => {
  const genetics = ['CC', 'CT', 'TT'].map((result) => ({ result, isMemberResult: false, summary: '' }));
  const gene = { gene: '', name: '', description: '', genetics };
  expect(genetics.map((genotype) => effectBarsOf(gene, genotype))).toEqual([
    [false, false],
    [false, true],
    [true, true],
  ]);
  expect(effectBarsOf({ ...gene, genetics: genetics.slice(1) })).toEqual([false, false]);
});
