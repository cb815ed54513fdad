import type { RaceBrief } from '../../race.records';
import type { CalendarPhase } from '../../season.records';
import { barSegments, inNextMonth, inPreviousMonth, raceAhead } from './calendar-rules';

function aPhase(span: string): CalendarPhase {
  const [raceStartDate = '', raceEndDate = ''] = span.split(' ');
  return { phaseType: 'devel', raceStartDate, raceEndDate, duration: 4 };
}

describe('the phase bar', () => {
  // Each segment as [days left free before it, its own days].
  // prettier-ignore
  it.each([
    ['one phase fills it', '2024-03-15', 31, ['2024-01-01 2024-06-30'], [[0, 31]]],
    ['two share it', '2024-03-15', 31, ['2024-02-01 2024-03-12', '2024-03-13 2024-05-01'], [[0, 12], [0, 19]]],
    ['a late change', '2025-03-01', 31, ['01/06/2025 03/30/2025', '03/31/2025 05/04/2025'], [[0, 30], [0, 1]]],
    ['three in a leap month', '2024-02-29', 29, ['2024-01-01 2024-02-04', '2024-02-05 2024-02-11', '2024-02-12 2024-04-07'], [[0, 4], [0, 7], [0, 18]]],
    ['the season begins', '2025-11-03', 30, ['2025-11-10 2026-01-04'], [[9, 21]]],
    ['the season ends', '2026-12-31', 31, ['2026-08-24 2026-12-13'], [[0, 13]]],
    ['phases of other months', '2026-05-13', 31, ['2026-03-02 2026-04-30', '2026-06-01 2026-06-28'], []],
  ])('%s', (_name, day, length, spans, expected) => {
    const inDays = (percent: number) => Number(((percent * length) / 100).toFixed(3));
    const segments = barSegments(spans.map(aPhase), day);
    expect(segments.map(({ offset, width }) => [inDays(offset), inDays(width)])).toEqual(expected);
  });
});

it.each([
  ['2024-12-31', '2024-11-30', '2025-01-31'],
  ['2025-01-15', '2024-12-15', '2025-02-01'],
  ['2024-03-15', '2024-02-15', '2024-04-01'],
  ['2024-03-31', '2024-02-29', '2024-04-01'],
])('steps a month from %s back to %s and on to %s', (day, previous, next) => {
  expect([inPreviousMonth(day), inNextMonth(day)]).toEqual([previous, next]);
});

it.each([
  ['2026-05-01', 'Half'],
  ['2026-05-31', '10K'],
  ['2026-06-21', undefined],
])('the race ahead of %s is %s', (day, name) => {
  const races: RaceBrief[] = [
    { id: 1, racePlanName: 'Without priority', raceDate: '06/22/2026', racePriority: '' },
    { id: 2, racePlanName: 'Half', raceDate: '06/20/2026', racePriority: 'A' },
    { id: 3, racePlanName: '10K', raceDate: '05/31/2026', racePriority: 'B' },
    { id: 4, racePlanName: 'After the phase', raceDate: '06/29/2026', racePriority: 'A' },
  ];
  expect(raceAhead(races, day, aPhase('2026-04-06 2026-06-28'))?.racePlanName).toBe(name);
});
