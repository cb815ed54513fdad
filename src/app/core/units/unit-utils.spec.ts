import { UnitUtils } from './unit-utils';

describe('UnitUtils', () => {
  it.each<[Parameters<typeof UnitUtils.getPace>, string]>([
    [[300, 'standard', 'run', 'yds', 'mm:ss'], '08:02'],
    [[300, 'metric', 'run'], '00:05:00'],
    [[100, 'metric', 'swim', 'yds', 'mm:ss'], '01:31'],
    [[100, 'standard', 'swim', 'm', 'mm:ss'], '01:40'],
    [[3930, 'metric', 'run', null, 'mm:ss'], '65:30'],
    [[90_000, 'metric', 'run'], '25:00:00'],
    [[0, 'metric', 'run'], '0'],
    [[Infinity, 'metric', 'run'], '0'],
  ])('writes the pace of %j as %s', (given, pace) => {
    expect(UnitUtils.getPace(...given)).toBe(pace);
  });

  it.each([
    ['ftoc', 70, 21.11],
    ['ftoc', 0, -17.78],
    ['ctof', 20, 68],
    ['metersToFeet', 100, 328],
    ['feetToMeters', 1000, 305],
    ['feetToMeters', -1, 0],
    ['convertCmstoInches', 180, 71],
  ] as const)('%s of %d is %d', (conversion, value, result) => {
    expect(UnitUtils[conversion](value)).toBe(result);
  });
});
