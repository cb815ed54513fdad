import type { MeasurementSystem } from '#core/constants/units';
import { setUp } from '#core/testing';
import { unitsOf } from '../../../measures';
import type { ActivitySplit, Trackpoint } from '../../../session-data.records';
import { ActivityChartUtils, type ChartMetric } from './channels';
import { preferencesFor, toggled } from './chart-preferences';
import { statRowsOf } from './chart-stats.component';
import { Curves, samplingStepOf } from './curves';
import { averageLabelOf } from './session-plot';

type Sample = Partial<Trackpoint>;

/** Returns the time of a sample, in the night in which Europe's clocks go forward. */
const timeAt = (second: number) => new Date(Date.UTC(2026, 2, 29, 1, 59, 55 + second)).toISOString();

function recording(count: number, sample: (index: number) => Sample, activitySplits: ActivitySplit[] = []) {
  const trackpoints = Array.from({ length: count }, (_, index) => ({
    dateTime: timeAt(index).slice(0, 19),
    ...sample(index),
  }));
  return { trackpoints, activitySplits };
}

const curvesOf = (type: string, data: ReturnType<typeof recording>, system: MeasurementSystem = 'metric') =>
  new Curves(data, type, unitsOf(system, type));

beforeEach(() => void setUp());

it('thins the samples out, and places them by elapsed seconds or unrounded distance', () => {
  expect([999, 1000, 10_999, 11_000, 50_000].map(samplingStepOf)).toEqual([4, 5, 14, 15, 15]);
  const curves = curvesOf(
    'run',
    recording(13, (index) => ({ distanceMeters: index === 8 ? undefined : String(index * 10) })),
  );
  expect([...curves.positions('Over Time')]).toEqual([4, 8, 12]);
  expect([...curves.positions('Over Distance')]).toEqual([0.04, 0.04, 0.12]);
  expect(
    curvesOf(
      'bike',
      recording(13, () => ({})),
    ).extentOf('Over Distance'),
  ).toBeUndefined();
});

it.each<[string, MeasurementSystem, ChartMetric, (index: number) => Sample, string]>([
  ['run', 'standard', 'Pace', () => ({ speed: '2.5' }), '10:43/mi'],
  ['run', 'metric', 'Pace', (index) => ({ distanceMeters: index * 4 }), '04:10/km'],
  ['run', 'metric', 'Pace', (index) => ({ speed: index < 4 ? 4 : 0, distanceMeters: index * 4 }), 'gap'],
  ['run', 'metric', 'Power', (index) => ({ watts: index > 1 ? 300 : 0, gaPower: 250 }), '300w'],
  ['run', 'metric', 'Power', (index) => ({ watts: index > 2 ? 300 : 0, gaPower: 250 }), '250w'],
  ['bike', 'metric', 'Power', () => ({ watts: 0 }), '0w'],
  ['bike', 'metric', 'Heart Rate', () => ({ heartRateBpm: 0 }), 'gap'],
  ['bike', 'metric', 'Heart Rate', () => ({ heartRateBpm: 'null' }), 'gap'],
  ['bike', 'standard', 'Speed', () => ({ speed: 8.5 }), '19mph'],
  ['bike', 'standard', 'Elevation', () => ({ computedElevation: 100, altitudeFeet: 1 }), '328.08ft'],
  ['bike', 'standard', 'Elevation', () => ({ altitudeFeet: 330 }), '330ft'],
  ['swim', 'metric', 'Pace', () => ({ speed: 1 }), '01:40/100m'],
  ['swim', 'standard', 'Pace', () => ({ speed: 1 }), '01:31/100y'],
  ['swim', 'metric', 'Stroke Rate', () => ({ totalStrokes: 12, movingTime: 24 }), '30'],
  ['swim', 'metric', 'Stroke Rate', () => ({ totalStrokes: 0, movingTime: 0 }), 'gap'],
])('case %#: a %s of a %s member charts its %s', (type, system, channel, sample, shown) => {
  const curves = curvesOf(type, recording(5, sample), system);
  const [value] = curves.values(channel);
  expect(Number.isNaN(value) ? 'gap' : ActivityChartUtils.formatTooltipValue(channel, value!, curves.units)).toBe(
    shown,
  );
});

it('charts the lap in progress, also one that starts between two samples', () => {
  const laps = [
    { startTime: timeAt(0), avgSpeed: 1 },
    { startTime: timeAt(8), avgSpeed: 0 },
    { startTime: timeAt(9).replace('.000', '.500'), avgSpeed: 1.2 },
  ];
  expect([
    ...curvesOf(
      'swim',
      recording(13, () => ({}), laps),
    ).values('Splits'),
  ]).toEqual([1, NaN, 1.2]);
});

it.each([
  ['metric', 'meters', '1:40/100m'],
  ['standard', 'meters', '1:49/100m'],
  ['metric', 'yards', '1:31/100y'],
  ['standard', 'yards', '1:40/100y'],
] as const)('a total of 1:40 of a %s member who swam in a pool of %s reads %s', (system, pool, shown) => {
  const [average] = statRowsOf('Pace', { avgPace: '00:01:40' }, unitsOf(system, 'swim', pool));
  expect(average!.text + average!.unit).toBe(shown);
});

it('averages the range on show without its dropouts, and a swim to the second', () => {
  const beats = [0, 142, 0, 143.4, 190];
  const curves = curvesOf(
    'swim',
    recording(17, (index) => ({ heartRateBpm: beats[index / 4], speed: 0.96 })),
  );
  const label = (channel: ChartMetric) =>
    averageLabelOf(channel, curves.calculateAverage(channel, 'Over Time', { min: 4, max: 12 }), curves);
  expect([label('Heart Rate'), label('Pace')]).toEqual(['HR:142 bpm', 'Pace:01:44 /100m']);
});

it.each<[string, ChartMetric, (index: number) => Sample, string]>([
  ['run', 'Pace', (index) => ({ speed: index > 4 ? 1 : 4 }), 'Pace:06:40 /km'],
  ['run', 'Pace', (index) => ({ distanceMeters: index * 4 }), 'Pace:04:10 /km'],
  ['run', 'Pace', (index) => ({ distanceMeters: index * 4, speed: 4.2 }), 'Pace:04:10 /km'],
  ['bike', 'Power', (index) => ({ watts: index % 4 ? 200 : 0 }), 'Power:150 w'],
])('case %#: averages all samples of a %s, and its %s over the way', (type, channel, sample, label) => {
  const curves = curvesOf(type, recording(13, sample));
  const average = curves.calculateAverage(channel, 'Over Time', { min: 1, max: 8 });
  expect(averageLabelOf(channel, average, curves)).toBe(label);
});

it.each<[string, ChartMetric, string]>([
  ['run', 'Pace', 'Pace:02:35 /km'],
  ['run', 'GAP', 'GAP:02:35 /km'],
  ['bike', 'Speed', 'Speed:23.14 kph'],
  ['bike', 'Heart Rate', 'HR:121 bpm'],
])(
  'lets a sample of a %s count for as long as it lasted, without pauses and standstill: %s',
  (type, channel, label) => {
    // After a pause, the watch's clock is set back.
    const seconds = [0, 1, 2, 3, 4, 14, 15, 16, 17, 317, 217];
    const speeds = [10, 10, 10, 10, 10, 5, 0, 0, 0, 10, 10];
    const beats = [106, 106, 106, 106, 106, 127, 0, 0, 0, 106, 106];
    const curves = curvesOf(
      type,
      recording(seconds.length, (index) => ({
        dateTime: timeAt(seconds[index]!).slice(0, 19),
        speed: speeds[index],
        gaSpeed: speeds[index],
        heartRateBpm: beats[index],
      })),
    );
    const average = curves.calculateAverage(channel, 'Over Time', { min: 0, max: 400 });
    expect(averageLabelOf(channel, average, curves)).toBe(label);
  },
);

it('has a break where the recording had stopped, but not where samples are far apart throughout', () => {
  const breaksOf = (seconds: number[]) => {
    const samples = recording(seconds.length, (index) => ({ dateTime: timeAt(seconds[index]!).slice(0, 19) }));
    return [...curvesOf('bike', samples).axis('Over Time').breaks!];
  };
  const everySecond = Array.from({ length: 21 }, (_, second) => second);
  expect(breaksOf(everySecond.map((second) => (second < 10 ? second : second + 31)))).toEqual([2]);
  expect(breaksOf(everySecond.map((second) => (second < 10 ? second : second + 20)))).toEqual([]);
  expect(breaksOf(everySecond.map((second) => second * 45 + (second < 10 ? 0 : 60)))).toEqual([]);
});

it.each<[string, (index: number) => Sample, object]>([
  ['run', () => ({ doubleValueOfSpeed: 3.2, gaSpeed: 4 }), { top: 3, bottom: 6 }],
  ['run', (index) => ({ doubleValueOfSpeed: index < 40 ? 0 : 3.2 }), { top: 4, bottom: 20 }],
  ['run', () => ({}), { top: 0, bottom: 1 }],
  ['swim', () => ({ speed: 1, doubleValueOfSpeed: 1 }), { top: 1.06, bottom: -0.94 }],
])('case %#: the pace axis of a %s has faster upwards, within limits', (type, sample, axis) =>
  expect(curvesOf(type, recording(100, sample)).curve('Pace')).toMatchObject(axis),
);

describe('the channels of a file', () => {
  const some = (count: number, sample: Sample) => recording(10, (index) => (index < count ? sample : {}));

  it.each<[string, number, Sample, string, string]>([
    ['bike', 5, { speed: 8 }, 'Power, Heart Rate', 'Speed'],
    ['bike', 6, { speed: 8, altitudeFeet: -3, heartRateBpm: 120 }, 'Elevation, Power, Heart Rate, Speed', 'Heart Rate'],
    ['bike', 1, { watts: 200, heartRateBpm: 120 }, 'Power, Heart Rate', 'Power, Heart Rate'],
    ['run', 6, { gaSpeed: 3, gaPower: 250, distanceMeters: 5 }, 'Pace, Heart Rate, GAP, Power', 'GAP'],
    ['run', 6, { distanceMeters: 5, heartRateBpm: 120 }, 'Pace, Heart Rate', 'Pace, Heart Rate'],
    [
      'swim',
      6,
      { totalStrokes: 2, distanceMeters: 5, heartRateBpm: 120 },
      'Pace, Heart Rate, Splits, Stroke Rate',
      'Pace',
    ],
    ['strength', 10, { heartRateBpm: 120 }, '', ''],
  ])('a %s with %i of 10 samples like %j offers "%s" and shows "%s"', (type, count, sample, offered, shown) => {
    const { availableOverlays, selectedMetrics } = preferencesFor(type, some(count, sample));
    expect([availableOverlays.join(', '), selectedMetrics.join(', ')]).toEqual([offered, shown]);
  });

  it('stay on for the next file, which starts over time and unzoomed', () => {
    const chosen = toggled(preferencesFor('bike', some(10, { watts: 200, altitudeMeters: 300 })), 'Elevation');
    const former = { ...chosen, metric: 'Over Distance', range: { min: 1, max: 2 } } as const;
    expect(preferencesFor('bike', some(10, { heartRateBpm: 120 }), former)).toMatchObject({
      metric: 'Over Time',
      range: null,
      selectedMetrics: ['Power', 'Elevation', 'Heart Rate'],
    });
  });
});
