import { describe, expect, it } from 'vitest';
import { compareWithIdentity, physicalFactorsOf, profileChangesOf } from './physical-factors';

describe('the physical factors', () => {
  it.each([
    ['standard', 70, true, `5'10"`],
    ['standard', 69, false, `5'10"`],
    ['metric', '180.5', true, '178 cms'],
    ['metric', 175, false, '178 cms'],
  ] as const)('compare a %s height of %s with a verified 178 cm', (measurementSystem, height, matches, text) => {
    expect(compareWithIdentity({ measurementSystem, height }, { height: 178 }).height).toEqual({ matches, text });
  });

  it('compare days whatever their form, and show a dash for what was not verified', () => {
    const profile = { dob: '4/17/1990', prefDateFormat: 'DD/MM/YYYY' } as const;
    expect(compareWithIdentity(profile, { dob: '1990-04-17T00:00:00Z' })).toEqual({
      dob: { text: '17/04/1990', matches: true },
      height: { text: '-', matches: false },
    });
  });

  it('round a stored weight, but not one that was just typed', () => {
    const profile = { weight: 72.5, typicalRaceWeigth: 70.4 };
    expect(physicalFactorsOf(profile, { typicalRaceWeigth: 70.4 })).toMatchObject({
      weight: 73,
      typicalRaceWeigth: 70.4,
    });
  });

  it('send inches as a number and centimetres as a text, and no emptied date', () => {
    expect(profileChangesOf({ height: 69, dob: '1989-03-07' }, {})).toEqual({ height: 69, dob: '03/07/1989' });
    expect(profileChangesOf({ height: 171, dob: null }, { measurementSystem: 'metric' })).toEqual({ height: '171' });
  });
});
