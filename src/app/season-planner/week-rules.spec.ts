import { TimeTransformPipe } from './time-transform.pipe';
import { dayPointsOf, lastDayOf, rangeOf, scoreClassOf } from './week-rules';

it.each([
  ['2026-05-17', 1, false, '2026-05-11', '2026-05-17'],
  ['2026-05-13', 3, false, '2026-05-11', '2026-05-31'],
  ['2026-05-13', 2, true, '2026-05-11', '2026-05-24'],
  ['2026-05-13', 3, true, '2026-05-04', '2026-05-24'],
  ['2026-05-13', 4, true, '2026-05-11', '2026-06-07'],
])('from %s, %i weeks (coach: %s) run from %s to %s', (day, count, asCoach, from, to) => {
  const range = rangeOf(day, count, asCoach);
  expect([range.monday, lastDayOf(range)]).toEqual([from, to]);
});

it.each([
  [0, 50],
  [50, 50],
  [55, 60],
  [80, 80],
  [81, 100],
])('puts a score of %i into the band up to %i', (score, band) => {
  expect(scoreClassOf(score)).toBe(`tavrin-bg-${band}`);
});

it.each([
  ['12:30:00', '12h 30m'],
  ['05:07', '5h 7m'],
  ['1:00', '1h'],
  ['0:05', '5m'],
  ['0:00', '0m'],
  ['90', '0m'],
  [undefined, '0m'],
])('writes the time %s as %s', (text, written) => {
  expect(new TimeTransformPipe().transform(text)).toBe(written);
});

it('adds up a day’s points only where the answer has no sums', () => {
  const session = { sessionId: 1, sessionType: 'run', date: '', sessionZoneLabel: '', attainedXp: 5, maxXp: 20 };
  expect(dayPointsOf({ sessionXp: [session, session] })).toEqual({ attained: 10, max: 40 });
  expect(dayPointsOf({ sessionXp: [session], attained_xp: 0, max_xp: 30 })).toEqual({ attained: 0, max: 30 });
});
