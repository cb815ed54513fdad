import type { ChartRange } from '#library/chart/chart-types';
import type { Curve, CurveAxis } from '#library/chart/curve-path';
import { heightOf, numberOf, roadDistanceOf, rounded, speedOf, type Units } from '../../../measures';
import type { LinkedSessionData, Trackpoint } from '../../../session-data.records';
import { ActivityChartUtils, CHANNEL_COLORS, type ChartAxisMode, type ChartMetric, isRoadPace } from './channels';
import { isMostly } from './chart-preferences';

/** The number of seconds over which speeds are averaged to find the slowest pace of an axis. */
const WINDOW = 30;
const SLOWEST_MINUTES = 20;
/**
 * The recording counts as stopped between two consecutive samples if they are more than `SHORTEST_STOP` seconds and
 * more than `STOP_FACTOR` usual intervals apart.
 */
const SHORTEST_STOP = 30;
const STOP_FACTOR = 10;

/**
 * Reads a time without a time zone as UTC. Samples have UTC times without the final "Z" that the times of laps have.
 */
const momentOf = (text: string | undefined): number =>
  Date.parse(/Z$|:\d\d(\.\d+)?[+-]\d\d:?\d\d$/.test(text ?? '') ? text! : `${text}Z`);

/** Returns NaN unless the value is above 0: a speed of 0 is a stop, and a heart rate of 0 a dropout. */
const aboveZero = (value: number): number => (value > 0 ? value : NaN);

export const samplingStepOf = (count: number): number => Math.min(Math.floor(count / 1000) + 4, 15);

function once<Key, Value>(make: (key: Key) => Value): (key: Key) => Value {
  const made = new Map<Key, Value>();
  return (key) => (made.has(key) ? made.get(key)! : made.set(key, make(key)).get(key)!);
}

/** The curves of a file, drawn from some of its samples. NaN is a gap. Each curve is calculated when first needed. */
export class Curves {
  private readonly samples: Trackpoint[];
  private readonly step: number;
  /** The indexes of all samples, and of those that are drawn. */
  private readonly all: Uint32Array;
  private readonly drawn: Uint32Array;

  /** The positions of the drawn samples on the x axis, in seconds or in miles or kilometres. They never decrease. */
  readonly positions = once((mode: ChartAxisMode) => {
    let last = 0;
    return this.positionsAt(this.drawn, mode).map((position) => (last = Math.max(last, position)));
  });

  readonly values = once((channel: ChartMetric) => {
    const values = this.valuesAt(this.drawn, channel);
    return channel === 'Splits' ? values : values.map((value) => rounded(value, this.units.isSwim ? 4 : 2));
  });

  /** The positions and values of all samples. Averages need them, as power fluctuates a lot between the drawn ones. */
  private readonly allPositions = once((mode: ChartAxisMode) => this.positionsAt(this.all, mode));
  private readonly allValues = once((channel: ChartMetric) => {
    const values = this.valuesAt(this.all, channel);
    return channel === 'Speed' || (channel === 'Pace' && !this.units.isSwim)
      ? this.overTheWay(channel, values)
      : values;
  });

  /**
   * The number of seconds that each sample counts for in an average: those since the previous sample, or 0 after a
   * pause or a clock change.
   */
  private readonly durations = once<void, Float64Array>(() => {
    const longest = this.longestWait();
    return waitsBetween(this.allPositions('Over Time')).map((wait) => (Math.abs(wait) > longest ? 0 : wait));
  });

  readonly axis = once((mode: ChartAxisMode): CurveAxis => ({
    positions: this.positions(mode),
    breaks: this.findStops(),
  }));

  readonly curve = once((channel: ChartMetric): Curve => {
    const values = this.values(channel);
    const { min, max } = limitsOf(values);
    const isPace = isRoadPace(channel, this.units);
    const { min: fastest = min, max: slowest = max } = isPace ? this.paceLimits() : {};
    const [bottom, top] = isPace ? [slowest, fastest] : [min, max];
    return {
      key: channel,
      color: CHANNEL_COLORS[channel],
      values,
      bottom,
      top,
      isStepped: this.units.isSwim,
      // Some colour-blind people see heart rate and power in the same colour.
      isStrong: channel === 'Heart Rate',
    };
  });

  /** The number of seconds without a sample after which the recording counts as stopped. */
  private readonly longestWait = once<void, number>(() => {
    const waits = waitsBetween(this.positions('Over Time'));
    const usual = waits.toSorted()[waits.length >> 1]! / this.step;
    return Math.max(SHORTEST_STOP, usual * STOP_FACTOR);
  });

  /** The indexes of the drawn samples before which the recording had stopped. */
  private readonly findStops = once<void, ReadonlySet<number>>(() => {
    const { samples, step } = this;
    const waits = waitsBetween(this.positions('Over Time'));
    const longest = this.longestWait();
    const hasStopped = (wait: number, index: number) => {
      if (wait <= longest) return false;
      const moments = samples.slice(index * step, (index + 1) * step + 1).map(({ dateTime }) => momentOf(dateTime));
      return moments.some((moment, place) => moment - (moments[place - 1] ?? moment) > longest * 1000);
    };
    return new Set([...waits.keys()].filter((index) => hasStopped(waits[index]!, index)));
  });

  /** The fastest and the slowest pace on a run's axis. The slowest is limited, as a stop would flatten the curve. */
  private readonly paceLimits = once<void, Partial<ChartRange>>(() => paceLimitsOf(this.samples, this.units));

  constructor(
    private readonly data: LinkedSessionData,
    private readonly sessionType: string,
    readonly units: Units,
  ) {
    this.samples = data.trackpoints;
    this.step = samplingStepOf(this.samples.length);
    this.all = Uint32Array.from(this.samples, (_, index) => index);
    this.drawn = this.all.filter((index) => index > 0 && index % this.step === 0);
  }

  /** Returns the whole range of the x axis, or undefined if it is empty. */
  extentOf(mode: ChartAxisMode): ChartRange | undefined {
    const positions = this.positions(mode);
    const [min = 0, max = 0] = [positions[0], positions.at(-1)];
    return max > min ? { min, max } : undefined;
  }

  /**
   * Returns a channel's average in a range. Samples are weighted by their duration, as many watches only write a sample
   * when something changes. A pace is averaged as a speed: otherwise, a few slow steps would outweigh a long distance.
   */
  calculateAverage(channel: ChartMetric, mode: ChartAxisMode, { min, max }: ChartRange): number {
    const positions = this.allPositions(mode);
    const durations = this.durations();
    const isPace = isRoadPace(channel, this.units);
    let [total, seconds] = [0, 0];
    this.allValues(channel).forEach((value, index) => {
      if (Number.isNaN(value) || positions[index]! < min || positions[index]! > max) return;
      total += durations[index]! * (isPace ? 1 / value : value);
      seconds += durations[index]!;
    });
    return isPace ? seconds / total : total / seconds;
  }

  /**
   * Calculates speeds or paces from the distance, because the recorded ones may be a few per cent off. Keeps the
   * recorded ones where the distance is missing. A recorded speed of 0 becomes NaN.
   */
  private overTheWay(channel: 'Speed' | 'Pace', values: Float64Array): Float64Array {
    return values.map((value, index) => {
      const speed = speedSince(this.samples[Math.max(0, index - 1)]!, this.samples[index]!);
      if (!(value > 0) || !(speed >= 0)) return aboveZero(value);
      return channel === 'Pace'
        ? ActivityChartUtils.convertSpeedToLocalizedPace(speed, this.units)
        : roadDistanceOf(speed, this.units) * 3600;
    });
  }

  /** Returns the samples' positions on the x axis. A sample without a position gets that of the previous sample. */
  private positionsAt(indexes: Uint32Array, mode: ChartAxisMode): Float64Array {
    const start = momentOf(this.samples[0]?.dateTime);
    let last = 0;
    return new Float64Array(indexes).map((index) => {
      const { dateTime, distanceMeters } = this.samples[index]!;
      const seconds = () => Math.trunc((momentOf(dateTime) - start) / 1000);
      const position = mode === 'Over Time' ? seconds() : roadDistanceOf(distanceMeters, this.units);
      return (last = Number.isNaN(position) ? last : position);
    });
  }

  private valuesAt(indexes: Uint32Array, channel: ChartMetric): Float64Array {
    const read = this.readerOf(channel);
    return new Float64Array(indexes).map((index) => {
      const value = read(this.samples[index]!, this.samples[Math.max(0, index - this.step)]!);
      return Number.isFinite(value) ? value : NaN;
    });
  }

  private readerOf(channel: ChartMetric): (sample: Trackpoint, reference: Trackpoint) => number {
    const { samples, units } = this;
    const pace = (speed: number) => ActivityChartUtils.convertSpeedToLocalizedPace(aboveZero(speed), units);
    switch (channel) {
      case 'Heart Rate':
        return ({ heartRateBpm }) => aboveZero(numberOf(heartRateBpm));
      case 'Cadence':
        return ({ cadence }) => numberOf(cadence);
      case 'Speed':
        return ({ speed }) => speedOf(speed, units);
      case 'Power': {
        const isComputed = this.sessionType === 'run' && !isMostly(samples, ({ watts }) => numberOf(watts) > 0);
        return (sample) => numberOf(isComputed ? sample.gaPower : sample.watts);
      }
      case 'Elevation':
        return isMostly(samples, ({ computedElevation }) => numberOf(computedElevation))
          ? ({ computedElevation }) => heightOf(computedElevation, units)
          : (sample) => numberOf(units.isStandard ? sample.altitudeFeet : sample.altitudeMeters);
      case 'Stroke Rate':
        return ({ totalStrokes, movingTime }) => (numberOf(totalStrokes) * 60) / aboveZero(numberOf(movingTime));
      case 'GAP':
        return ({ gaSpeed }) => pace(numberOf(gaSpeed));
      case 'Pace': {
        const hasSpeeds = samples.some(({ speed }) => numberOf(speed) > 0);
        return (sample, reference) => {
          const speed = hasSpeeds ? numberOf(sample.speed) : speedSince(reference, sample);
          return units.isSwim ? (aboveZero(speed) * 60) / 1000 : pace(speed);
        };
      }
      case 'Splits': {
        const laps = this.data.activitySplits.map((lap) => ({ start: momentOf(lap.startTime), speed: lap.avgSpeed }));
        return ({ dateTime }) => {
          const moment = momentOf(dateTime);
          return aboveZero(numberOf((laps.findLast(({ start }) => start <= moment) ?? laps[0])?.speed));
        };
      }
    }
  }
}

/** Returns the limits of an axis, with a margin above and below the values. */
function limitsOf(values: Float64Array): ChartRange {
  const known = values.filter((value) => !Number.isNaN(value));
  const [lowest, highest] = [Math.min(...known), Math.max(...known)];
  const air = (highest - lowest) * 0.05 || 1;
  return known.length ? { min: lowest - air, max: highest + air } : { min: 0, max: 1 };
}

const waitsBetween = (seconds: Float64Array): Float64Array =>
  seconds.map((moment, index) => moment - (seconds[index - 1] ?? moment));

function speedSince(reference: Trackpoint, sample: Trackpoint): number {
  const seconds = Math.trunc((momentOf(sample.dateTime) - momentOf(reference.dateTime)) / 1000);
  const speed = (numberOf(sample.distanceMeters) - numberOf(reference.distanceMeters)) / seconds;
  return Number.isFinite(speed) ? speed : NaN;
}

function paceLimitsOf(samples: Trackpoint[], units: Units): Partial<ChartRange> {
  const seconds = samples.map(({ dateTime }) => Math.floor(momentOf(dateTime) / 1000));
  const speeds = (['doubleValueOfSpeed', 'gaSpeed'] as const).map((field) =>
    samples.flatMap((sample, index) => {
      const speed = numberOf(sample[field]);
      // Repeat each speed for every second until the next sample. In a pause, `WINDOW + 1` seconds are enough, as more
      // wouldn't change the averages.
      const length = Math.min(seconds[index + 1]! - seconds[index]!, WINDOW + 1);
      return speed >= 0 && length > 0 ? Array<number>(length).fill(speed) : [];
    }),
  );
  const measured = speeds.filter((series) => series.some((speed) => speed > 0));
  const pace = (speed: number) => ActivityChartUtils.convertSpeedToLocalizedPace(speed, units);
  const lowest = measured.flatMap(movingAverage).reduce((least, mean) => Math.min(least, mean), Infinity);
  const highest = measured.flat().reduce((most, speed) => Math.max(most, speed), 0);
  if (!highest) return {};

  const min = Math.max(0, Math.floor(pace(highest) - 1));
  const max = Math.min(SLOWEST_MINUTES, Math.round(1 + pace(Math.max(0, lowest))));
  return max > min ? { min, max } : { min };
}

function movingAverage(values: number[]): number[] {
  let sum = 0;
  return values.map((value, index) => (sum += value - (values[index - WINDOW] ?? 0)) / WINDOW).slice(WINDOW - 1, -1);
}
