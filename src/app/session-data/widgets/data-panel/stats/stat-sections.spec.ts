import type { MeasurementSystem } from '#core/constants/units';
import { setUp } from '#core/testing';
import type { ScheduledSession } from '#schedule/schedule.records';
import { aSession } from '#schedule/testing';
import type { LegacyActivityStats } from '../../../session-data.records';
import { statsOf } from '../../../statistics';
import { statSectionsOf } from './stat-sections';

beforeEach(() => void setUp());

function sectionsOf(fields: Partial<ScheduledSession>, system: MeasurementSystem, legacy?: LegacyActivityStats) {
  const session = aSession(fields);
  return statSectionsOf(session, statsOf(session, legacy, system), system);
}

function rowsOf(...given: Parameters<typeof sectionsOf>) {
  const rows = sectionsOf(...given).flatMap(({ title, rows }) =>
    rows.map(({ label, text, unit }) => [`${title} ${label}`, text && [text, unit].join(' ').trim()]),
  );
  return Object.fromEntries(rows) as Record<string, string>;
}

it.each([
  ['swim', 'Time, Pace, Heart Rate, Stroke Rate'],
  ['bike', 'Time, Speed, Power, Heart Rate, Cadence, Elevation, Temp'],
  ['run', 'Time, Pace, Grade-Adjusted, Power, Heart Rate, Cadence, Elevation, Temp'],
  ['strength', 'Time, Pace, Heart Rate, Cadence, Elevation, Temp'],
])('a %s without totals has the empty sections %s', (sessionType, titles) => {
  const sections = sectionsOf({ sessionType }, 'metric');
  expect(sections.map(({ title }) => title).join(', ')).toBe(titles);
  expect(sections.flatMap(({ rows }) => rows).filter(({ text }) => text)).toEqual([]);
});

it("shows the session's own totals unconverted, and ignores the older ones", () => {
  const activityStats = {
    distance: 273,
    time: '25:01:30',
    avgGAPower: 240,
    totalElevationGain: 123.456,
    totalElevationLoss: '98.7',
  };
  expect(rowsOf({ sessionType: 'run', activityStats }, 'metric', { calories: 500 })).toMatchObject({
    'General Distance': '273 km',
    'General Calories': '',
    'Time Total': '25:01:30',
    'Pace Average': '5:30 / km',
    'Power Avg': '240',
    'Elevation Change': '+123.46 m / -98 m',
  });
});

it('has a lowest point at sea level and a frost of 0°, but no speed of 0', () => {
  const activityStats = { minelev: 0, maxelev: 12, minTemperature: 0, maxTemperature: null!, avgSpeed: 0 };
  expect(rowsOf({ sessionType: 'bike', activityStats }, 'metric')).toMatchObject({
    'Elevation Min': '0 m',
    'Temp Min': '0 °',
    'Temp Max': '',
    'Speed Average': '',
  });
});

it.each([
  [{ poolLength: 25, poolLengthUnits: 'yards' }, 'true', '25 yds'],
  [{}, 'false', 'open water'],
  [{}, 'true', ''],
] as const)('a swim with %j and indoor %s has the pool "%s"', (pool, indoor, text) => {
  const activityStats = { ...pool, distance: 1000, time: '1200' };
  const rows = rowsOf({ sessionType: 'swim', indoor, activityStats }, 'metric');
  expect([rows['General Pool Length'], rows['Pace Average']]).toEqual([text, '2:00 per 100 m']);
  expect('Stroke Rate Avg Strokes / Lap' in rows).toBe('poolLength' in pool);
});

it.each<[string, MeasurementSystem, LegacyActivityStats, Record<string, string>]>([
  ['bike', 'metric', { avgSpeed: 8.5, avgTemperature: 50 }, { 'Speed Average': '30.6 kph', 'Temp Average': '10 °' }],
  ['bike', 'standard', { avgSpeed: 8.5, maxelev: 100 }, { 'Speed Average': '19 mph', 'Elevation Max': '328 ft' }],
  [
    'run',
    'standard',
    { distance: 1000, time: '300', bestPace: 240 },
    { 'General Distance': '0.6 mi', 'Pace Average': '8:02 / mi', 'Pace Best': '6:26 / mi' },
  ],
  [
    'swim',
    'standard',
    { distance: 1523.6, time: 1666, poolLength: 25, poolLengthUnits: 'meters' },
    { 'General Distance': '1666 yds', 'Pace Average': '1:40 per 100yds', 'General Pool Length': '25 m' },
  ],
])('converts the older totals of a %s for a %s member', (sessionType, system, legacy, rows) => {
  expect(rowsOf({ sessionType }, system, legacy)).toMatchObject(rows);
});
