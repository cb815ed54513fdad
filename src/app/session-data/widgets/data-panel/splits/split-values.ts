import {
  clockOf,
  convertedPaceOf,
  degreesOf,
  distanceOf,
  figureOf,
  fixedOf,
  heightOf,
  levelOf,
  numberOf,
  paceOf,
  speedOf,
  unitNamesOf,
  type Units,
} from '../../../measures';
import type { ActivitySplit } from '../../../session-data.records';

type Field = keyof ActivitySplit;

/** How to get a column's values from the splits. */
interface Source {
  text: (split: ActivitySplit, units: Units, upToHere: ActivitySplit[]) => string;
  isPresent: (splits: ActivitySplit[]) => boolean;
  unit?: 'distance' | 'pace' | 'speed' | 'height' | 'degrees';
}

const isDataPresent = (splits: ActivitySplit[], field: Field): boolean =>
  splits.some((split) => split[field] && split[field] !== '0');

const anyOf =
  (...fields: Field[]) =>
  (splits: ActivitySplit[]) =>
    fields.some((field) => isDataPresent(splits, field));

/** Reads the first field that has a value. */
const plain = (...fields: Field[]): Source => ({
  text: (split) => fields.map((field) => figureOf(split[field])).find(Boolean) ?? '',
  isPresent: anyOf(...fields),
});

const from = (field: Field, text: (value: number, units: Units) => string, unit?: Source['unit']): Source => ({
  text: (split, units) => text(numberOf(split[field]), units),
  isPresent: anyOf(field),
  unit,
});

const speed = (field: Field) => from(field, (value, units) => figureOf(speedOf(value, units)), 'speed');
const sentPace = (field: Field) => from(field, (value, units) => clockOf(convertedPaceOf(value, units)), 'pace');
const height = (field: Field) => from(field, (value, units) => levelOf(heightOf(value, units)));

const ownPace = (time: Field): Source => ({
  text: (split, units) => clockOf(paceOf(split[time], distanceOf(split.distanceMeters, units), units)),
  isPresent: (splits) => isDataPresent(splits, 'distanceMeters') && isDataPresent(splits, time),
  unit: 'pace',
});

const climb = (meters: Field, feet: Field): Source => ({
  text: (split, { isStandard }) => fixedOf(numberOf(split[isStandard ? feet : meters])),
  isPresent: anyOf(feet),
  unit: 'height',
});

const SOURCES = new Map<string, Source>(
  Object.entries({
    cumulativeTime: {
      text: (_split, _units, upToHere) => clockOf(upToHere.reduce((sum, { time }) => sum + (numberOf(time) || 0), 0)),
      isPresent: () => true,
    },
    time: from('time', clockOf),
    movingTime: from('movingTime', clockOf),
    distance: from(
      'distanceMeters',
      (meters, units) => fixedOf(distanceOf(meters, units), units.isSwim ? 0 : 1),
      'distance',
    ),
    avgSpeed: speed('avgSpeed'),
    avgMovingSpeed: speed('avgMovingSpeed'),
    maxSpeed: speed('maximumSpeed'),
    avgPace: ownPace('time'),
    avgMovingPace: ownPace('movingTime'),
    bestPace: sentPace('bestPace'),
    avgGAP: sentPace('avgGAPace'),
    avgMovingGAP: sentPace('avgMovingGAPace'),
    bestGAP: sentPace('bestGAPace'),
    avgHR: plain('averageHeartRateBpm'),
    maxHR: plain('maxHeartRateBpm'),
    avgPower: plain('avgWatts', 'avgGAPower'),
    'max-avg-power': plain('maxAvgWatts', 'avgMovingGAPower'),
    maxPower: plain('maxWatts', 'bestGAPower'),
    avgGAPower: plain('avgGAPower'),
    avgMovingGAPower: plain('avgMovingGAPower'),
    bestGAPower: plain('bestGAPower'),
    avgMovingPower: plain('avgMovingPower'),
    avgCadence: plain('avgCadence'),
    maxCadence: plain('maxCadence'),
    elevGain: climb('totalElevationGain', 'totalElevationGainInFeet'),
    elevLoss: climb('totalElevationLoss', 'totalElevationLossInFeet'),
    'max-elev': height('maxelev'),
    'min-elev': height('minelev'),
    calories: plain('calories'),
    avgTemp: from('averageTemperature', (fahrenheit, units) => levelOf(degreesOf(fahrenheit, units)), 'degrees'),
    stroke: { text: ({ swimStroke }) => swimStroke ?? '', isPresent: anyOf('swimStroke') },
    lengths: plain('length'),
    avgSwolf: from('avgSwolf', (swolf) => figureOf(swolf, 0)),
    totalStrokes: plain('totalStrokes'),
    avgStrokeRate: plain('avgStrokes'),
    maxStrokeRate: plain('maxStrokeRate'),
    avgStrokesPerLap: {
      text: ({ totalStrokes, length }) => figureOf(numberOf(totalStrokes) / numberOf(length), 1),
      isPresent: (splits) => isDataPresent(splits, 'totalStrokes') && isDataPresent(splits, 'length'),
    },
    avgDistancePerStroke: from(
      'avgDistancePerStroke',
      (meters, units) => fixedOf(distanceOf(meters, units), 1),
      'distance',
    ),
  } satisfies Record<string, Source>),
);

/** Returns the text of one cell, or an empty string if the split has no such value. */
export function getSplitValue(splits: ActivitySplit[], index: number, parameter: string, units: Units): string {
  return SOURCES.get(parameter)?.text(splits[index]!, units, splits.slice(0, index + 1)) ?? '';
}

/** Whether the splits have data for a column. Also true for an unknown column. */
export const isSplitsDataPresent = (splits: ActivitySplit[], parameter: string): boolean =>
  SOURCES.get(parameter)?.isPresent(splits) ?? true;

export function columnUnitOf(parameter: string, units: Units, isPoolLengthPresent: boolean): string | undefined {
  const kind = SOURCES.get(parameter)?.unit;
  if (kind === 'pace' && units.isSwim && isPoolLengthPresent) return `per 100${units.poolUnits}`;
  return kind && { ...unitNamesOf(units), degrees: '°' }[kind];
}
