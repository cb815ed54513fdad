import type { MeasurementSystem } from '#core/constants/units';
import type { SplitColumn } from '#core/profile/account.records';
import { unitsOf } from '../../../measures';
import type { ActivitySplit } from '../../../session-data.records';
import { builtInColumns } from '../../../split-catalogue';
import { applicable, arranged, placed, selectionsOf } from './column-rules';
import { columnUnitOf, getSplitValue, isSplitsDataPresent } from './split-values';

type Lap = Partial<ActivitySplit>;
const lapsOf = (...laps: Lap[]) => laps.map((lap) => ({ startTime: '', ...lap }));
const idsOf = (columns: SplitColumn[]) => columns.map(({ selectionOrder }) => selectionOrder);

it.each<[string, MeasurementSystem, string | undefined, string, Lap, string]>([
  ['bike', 'metric', undefined, 'distance', { distanceMeters: 20000 }, '20.0 km'],
  ['bike', 'standard', undefined, 'distance', { distanceMeters: 20000 }, '12.4 mi'],
  ['bike', 'standard', undefined, 'elevGain', { totalElevationGain: 0, totalElevationGainInFeet: 0 }, '0 ft'],
  ['bike', 'metric', undefined, 'avgTemp', { averageTemperature: null }, ''],
  ['bike', 'metric', undefined, 'maxPower', { maxWatts: 0, bestGAPower: 310 }, '310'],
  ['bike', 'metric', undefined, 'cumulativeTime', { time: 90_000 }, '25:01:00'],
  ['bike', 'metric', undefined, 'constructor', {}, ''],
  ['run', 'metric', undefined, 'avgPace', { distanceMeters: 250, time: 75 }, '5:00 / km'],
  ['run', 'metric', undefined, 'avgPace', { distanceMeters: 0, time: 75 }, ''],
  ['run', 'standard', undefined, 'avgGAP', { avgGAPace: 300 }, '8:02 / mi'],
  ['swim', 'standard', 'meters', 'avgMovingPace', { distanceMeters: 100, movingTime: '90' }, '1:30 per 100m'],
  ['swim', 'standard', undefined, 'bestPace', { bestPace: 100 }, '1:31 / 100y'],
  ['swim', 'metric', 'yards', 'avgDistancePerStroke', { avgDistancePerStroke: 2 }, '2.2 yds'],
  ['swim', 'metric', 'meters', 'avgStrokesPerLap', { totalStrokes: 70, length: 4 }, '17.5'],
])('a %s of a %s member (pool in %s) shows %s of %j as "%s"', (sessionType, system, pool, parameter, lap, shown) => {
  const units = unitsOf(system, sessionType, pool);
  const text = getSplitValue(lapsOf({ time: 60 }, lap), 1, parameter, units);
  expect(text && [text, columnUnitOf(parameter, units, !!pool)].join(' ').trim()).toBe(shown);
});

it('knows where every column of the catalogue comes from', () => {
  // Without laps, only unknown columns and the cumulative time count as present.
  const present = ['SWIM', 'BIKE', 'RUN'].flatMap((discipline) =>
    builtInColumns(discipline).filter(({ parameter }) => isSplitsDataPresent([], parameter)),
  );
  expect(new Set(present.map(({ parameter }) => parameter))).toEqual(new Set(['cumulativeTime']));
});

const SPEEDS = { avgSpeed: 8, avgMovingSpeed: 8, distanceMeters: 480, time: 60 };

it.each<[string, string, Lap[], boolean, string]>([
  ['with power', 'bike', [{ ...SPEEDS, avgWatts: 200, avgMovingPower: 200 }], true, 'avgPower avgMovingPower'],
  ['whose first lap has no power', 'bike', [SPEEDS, { avgWatts: 200 }], true, 'avgSpeed avgMovingSpeed'],
  ['without moving time', 'bike', [SPEEDS], false, 'avgSpeed'],
  ['with grade-adjusted data', 'run', [{ ...SPEEDS, avgGAPace: 120, avgGAPower: 250 }], true, 'avgGAPower avgGAP'],
  ['without grade-adjusted pace', 'run', [{ ...SPEEDS, avgGAPower: 250 }], true, 'avgGAPower avgPace'],
])('%s, a %s has its own columns', (_, sessionType, laps, isMovingTimePresent, own) => {
  const columns = applicable(builtInColumns(sessionType), lapsOf(...laps), sessionType, isMovingTimePresent);
  expect(columns.map(({ parameter }) => parameter).join(' ')).toBe(`time cumulativeTime distance ${own}`);
});

it('keeps hidden columns beside their neighbours, and saves the shown ones in their order', () => {
  const sent = (id: number, place = 0) =>
    ({
      parameter: `p${id}`,
      selectionOrder: String(id),
      displayStatus: String(place > 0),
      displayOrder: place,
    }) as unknown as SplitColumn;
  expect(idsOf(arranged([sent(9), sent(7, 2), sent(5), sent(3, 1), sent(1)]))).toEqual([1, 3, 5, 7, 9]);

  const columns = arranged([sent(1), sent(3, 2), sent(5), sent(7, 1), sent(9)]);
  expect(idsOf(columns)).toEqual([7, 9, 1, 3, 5]);
  expect(idsOf(placed(columns, columns[3]!, 'before', columns[0]))).toEqual([3, 7, 9, 1, 5]);
  expect(selectionsOf(placed(columns, columns[4]!, 'after', undefined))).toEqual([
    { activitySplitsColumnsId: 5, displayOrder: 1 },
    { activitySplitsColumnsId: 7, displayOrder: 2 },
    { activitySplitsColumnsId: 3, displayOrder: 3 },
  ]);
});
