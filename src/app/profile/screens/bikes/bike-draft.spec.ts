import { expect, it } from 'vitest';
import { BIKE_WEIGHT_RANGES, DRAG_RANGE } from '../../bike-tables';
import { bikeOf, draftOf, isWithin } from './bike-draft';

const choices = [1, 2].map((value) => ({ value, text: `Part ${value}`, isDefault: value === 2 }));
const LISTS = { bikeTypeId: choices, bikeHelmetId: choices, bikeMakeId: choices };

it('starts a new bike with the usual equipment, and no make', () => {
  expect(draftOf({ active: true }, LISTS, 'standard')).toMatchObject({
    bikeWeight: '13',
    bikeRollingResistance: '0.002',
    equipment: { bikeTypeId: 2, bikeMakeId: null, bikeTireTypeId: null },
  });
});

it('leaves a stored part unchosen that its list lacks, but keeps the make when that list is missing', () => {
  const bike = { id: 5, bikeTypeId: '1', bikeHelmetId: 9, bikeMakeId: 7, nickName: 'Old' };
  const draft = { ...draftOf(bike, { ...LISTS, bikeMakeId: [] }, 'metric'), bikeRollingResistance: ',004' };
  expect(bikeOf(bike, draft, 0.3, false)).toMatchObject({
    bikeTypeId: 1,
    bikeHelmetId: null,
    bikeMakeId: 7,
    bikeYear: null,
    nickName: 'Old',
    manualMatrix: { baseCda: 0.3, crr: 0.004 },
  });
});

it.each([
  [DRAG_RANGE, ['.15', '0,6'], ['0.149', '0.61', '', 'low']],
  [BIKE_WEIGHT_RANGES.metric, ['6', '13.5'], ['5.9', '13.6', ' ']],
])('judges the range $text', (range, good, bad) => {
  expect([...good, ...bad].filter((text) => isWithin(text, range))).toEqual(good);
});
