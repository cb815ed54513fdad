import { expect, it } from 'vitest';
import { stepMinutes, withDefaults } from './workout-export-preferences';

it.each([
  [0, -1, 0],
  [89, 1, 90],
  [90, 1, 90],
  [120, -1, 119],
] as const)('%i minutes stepped by %i are %i', (minutes, by, result) => {
  expect(stepMinutes(minutes, by)).toBe(result);
});

it('gives the record of swims no field that is not for swims', () => {
  const fields = Object.keys(withDefaults('SWIM', { autoPushToCoros: true }));
  expect(fields.filter((field) => /Zwift|Wahoo|WUMS|Hr/.test(field))).toEqual([]);
});

it('takes flags and minutes as texts, fills what is missing, and keeps what it does not know', () => {
  const answer = {
    autoPushToGarmin: 'true',
    autoPushToZwift: 'false',
    defaultAppendMSTime: '5',
    prefIntensityMetric: null,
    added: 1,
  };
  expect(withDefaults('bike', answer as object)).toMatchObject({
    autoPushToGarmin: true,
    autoPushToZwift: false,
    defaultAppendMSTime: 5,
    defaultPrependWUTime: 0,
    prefIntensityMetric: 'POWER',
    added: 1,
  });
});
