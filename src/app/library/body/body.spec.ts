import { TestBed } from '@angular/core/testing';
import { TranslateHolder } from '#core/language/translate-holder';
import { readFeetAndInches } from '#core/profile/body-measures';
import { setUp } from '#core/testing';
import { NewMemberRules, ProfileRules } from './body-rules';
import { maskNumber, Masks } from './masks';

beforeEach(() => {
  setUp();
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 4, 13, 9) });
});
afterEach(() => vi.useRealTimers());

const typed = (keys: string, mask: (text: string) => string) => [...keys].reduce((text, key) => mask(text + key), '');
const maskDay = (text: string) => TestBed.inject(Masks).day(text);
const maskFeet = (text: string) => TestBed.inject(Masks).feet(text);
const textOf = (fault: string | undefined) => fault && TranslateHolder.instant(fault);

it.each([
  ['03071989', '03/07/1989', maskDay],
  ['3/7/19890', '03/07/1989', maskDay],
  ['13.5.1990', '13/05/1990', maskDay],
  ['510', `5'10"`, maskFeet],
  [`5'9`, `5'9`, maskFeet],
  [`5'`, `5'`, maskFeet],
  ['x5', '5', maskFeet],
  ['72,5kg', '72.5', (text: string) => maskNumber(text, 3, 3)],
  ['95,57', '95.', (text: string) => maskNumber(text, 3)],
])('typing %s gives %s', (keys, text, mask) => expect(typed(keys, mask)).toBe(text));

it('reads feet and inches only with their apostrophe', () => {
  expect([`5'9`, `7'04"`, `6'`, '5', `5'9'`].map(readFeetAndInches)).toEqual([69, 88, 72, null, null]);
});

it.each([
  ['height', 'standard', [48, 88], [47, 89, 0]],
  ['height', 'metric', [122, 223], [121, 224, 0]],
  ['weight', 'standard', [75, 450], [74, 451, 0]],
  ['weight', 'metric', [34, 204], [33.9, 205, 0]],
] as const)('holds a %s in %s units to its range', (measure, system, passing, failing) => {
  for (const rules of [ProfileRules, NewMemberRules]) {
    expect([...passing, ...failing].filter((value) => !rules[measure](value, system))).toEqual(passing);
    expect(textOf(rules[measure](failing[0], system))).toMatch(new RegExp(`^Please enter a ${measure} between`));
  }
});

it('lets the profile overlook decimals, and has it ask for an empty measure', () => {
  expect(ProfileRules.weight(204.5, 'metric')).toBeUndefined();
  expect(NewMemberRules.weight(204.5, 'metric')).toBeDefined();
  expect(textOf(ProfileRules.height(null, 'metric'))).toBe('Please enter your height.');
  expect(ProfileRules.armSpan(89, 'standard')).toBe(`Please enter an arm span between 4'0" & 7'4"`);
});

it.each([
  [4, 0, undefined],
  [7, 5, 'Please enter a height between 4 feet and 7 feet 4 inches.'],
  [null, 6, 'Please enter a height between 4 feet and 7 feet 4 inches.'],
  [5, 12, 'Please enter inches between 0 and 11.'],
])('judges %s feet and %s inches', (feet, inches, text) => {
  expect(textOf(NewMemberRules.feetAndInches(feet, inches))).toBe(text);
});

it.each([
  ['2010-05-13', true, true],
  ['2010-05-14', false, false],
  ['1925-05-14', true, true],
  ['1925-05-13', true, false],
])('born on %s passes in the profile: %s, as a new member: %s', (birth, ...verdicts) => {
  expect([!ProfileRules.birthDate(birth), !NewMemberRules.birthDate(birth)]).toEqual(verdicts);
});
