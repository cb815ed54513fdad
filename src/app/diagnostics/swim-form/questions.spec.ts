import { answersOf, draftOf, isStrokeRate, maskedStrokeRate, maySaveStrokeRate } from './questions';

it.each([
  ['10', '1.0', true],
  ['3,0', '3.0', true],
  ['2.45', '2.4', true],
  ['09', '0.9', false],
  ['31', '3.1', false],
  ['1.', '1.', false],
  ['NaN', '', false],
])('takes the stroke rate %s as %s', (typed, shown, isValid) =>
  expect([maskedStrokeRate(typed), isStrokeRate(shown)]).toEqual([shown, isValid]),
);

it.each([
  ['3.4', '3.4', true],
  ['3.5', '3.4', false],
  ['', '', false],
])('decides whether the rate "%s" may be saved over "%s"', (text, stored, expected) =>
  expect(maySaveStrokeRate(text, stored)).toBe(expected),
);

it('sends nothing new for a question that was left open', () => {
  const stored = { drivenRating: 0, swimFormReviewed: false };
  expect(answersOf({ ...draftOf(stored), outOfBreath: 'false' })).toEqual({
    ...stored,
    outOfBreath: 'false',
  });
});

it('opens stored answers as texts, and missing ones empty', () => {
  expect(
    draftOf({ strokeRateActual: 2, outOfBreath: false, drivenRating: 7, threeStrokesProficient: 0 }),
  ).toMatchObject({
    strokeRateActual: '2.0',
    outOfBreath: 'false',
    drivenRating: '7',
    threeStrokesProficient: '',
  });
  expect(draftOf({}).strokeRateActual).toBe('');
});
