import { sum } from '../kit/sum.ts';
import type { Analysis } from './analysis.ts';
import { measureSamples } from './measure.ts';
import { lapRangesOf, type Summary, type Totals } from './recording.ts';

// Totals that the device has written take precedence over those calculated from the samples, except for a run's best
// pace.

/** The totals that are divided among the laps, with the number of decimals that a lap keeps. */
const SHARED = { seconds: 3, meters: 2, ascent: 0, descent: 0, calories: 0, strokes: 0 } as const;
const SUMS = [
  ...(Object.keys(SHARED) as (keyof typeof SHARED)[]),
  'movingSeconds',
  'elapsedSeconds',
  'levelMeters',
] as const;
const MEANS = ['heartRate', 'watts', 'cadence', 'celsius'] as const;
const MAXIMA = [
  'maxSpeed',
  'maxLevelSpeed',
  'maxHeartRate',
  'maxWatts',
  'maxCadence',
  'maxAltitude',
  'maxCelsius',
] as const;
const MINIMA = ['minAltitude', 'minCelsius'] as const;

type Figure = (typeof SUMS | typeof MEANS | typeof MAXIMA | typeof MINIMA)[number];
type Decimals = Partial<Record<Figure, number>>;

const TOTAL_DECIMALS: Decimals = { meters: 2, levelMeters: 1, maxSpeed: 3, maxLevelSpeed: 3 };
const LAP_DECIMALS: Decimals = { ...TOTAL_DECIMALS, ...SHARED, movingSeconds: 3 };

const round = (value: number, decimals = 0) => Math.round(value * 10 ** decimals) / 10 ** decimals;

function rounded(summary: Summary, decimals: Decimals): Summary {
  const result = { ...summary };
  for (const name of [...SUMS, ...MEANS, ...MAXIMA, ...MINIMA]) {
    if (summary[name] !== undefined) result[name] = round(summary[name], decimals[name]);
  }
  return result;
}

function combined(parts: Summary[]): Summary {
  const whole: Summary = { seconds: 0, movingSeconds: 0, elapsedSeconds: 0, pool: parts[0]?.pool };
  function fold(names: readonly Figure[], merge: (values: number[], having: Summary[], name: Figure) => number): void {
    for (const name of names) {
      const having = parts.filter((part) => part[name] !== undefined);
      if (having.length > 0)
        whole[name] = merge(
          having.map((part) => part[name]!),
          having,
          name,
        );
    }
  }
  fold(SUMS, sum);
  fold(MAXIMA, (values) => values.reduce((a, b) => Math.max(a, b)));
  fold(MINIMA, (values) => values.reduce((a, b) => Math.min(a, b)));
  fold(MEANS, (values, having, name) => {
    const weights = having.map((part) => (name === 'cadence' && part.movingSeconds) || part.seconds || 1);
    return sum(values.map((value, index) => value * weights[index]!)) / sum(weights);
  });
  return whole;
}

/** Replaces measured totals with those of the device. Values that depend on time or distance are scaled accordingly. */
function withTotals(measured: Summary, totals: Totals = {}): Summary {
  const summary = { ...measured, ...totals };
  const { seconds, meters } = summary;
  // For a run, use the samples' best pace, which was held for a while. The watch's own is only its fastest moment.
  const { maxSpeed } = measured.maxLevelSpeed ? measured : summary;
  const movingShare = measured.seconds ? measured.movingSeconds / measured.seconds : 1;
  return {
    ...summary,
    maxSpeed,
    movingSeconds: Math.min(seconds, totals.movingSeconds ?? (movingShare * seconds || (meters ? seconds : 0))),
    elapsedSeconds: Math.max(seconds, summary.elapsedSeconds),
    levelMeters: (Number(measured.levelMeters) * Number(meters)) / Number(measured.meters) || undefined,
  };
}

/**
 * The totals of a rest in the pool. They replace the measured ones, because the samples of a rest may overlap the
 * lengths before and after it by one second.
 */
const AT_REST: Totals = {
  movingSeconds: 0,
  strokes: 0,
  stroke: undefined,
  cadence: undefined,
  maxCadence: undefined,
  maxSpeed: undefined,
};

/**
 * Fills in a total for the laps for which the device has written none. These laps share what the other laps leave of
 * the device's total for the whole recording. If that total is missing too, each lap gets what its samples measured.
 */
function shareOut(name: keyof typeof SHARED, measured: Summary[], told: Totals[], total: number | undefined): void {
  const open = [...told.keys()].filter((index) => told[index]![name] === undefined);
  const bySamples = open.some((index) => measured[index]![name]);
  if (total === undefined && !bySamples) return;
  const weights = open.map((index) => (bySamples ? (measured[index]![name] ?? 0) : measured[index]!.seconds));
  const whole = sum(weights);
  const left = total === undefined ? whole : Math.max(0, total - sum(told.map((lap) => lap[name] ?? 0)));
  let [reached, given] = [0, 0];
  open.forEach((index, place) => {
    reached += (left * weights[place]!) / whole || 0;
    told[index]![name] = round(reached, SHARED[name]) - given;
    given += told[index]![name];
  });
}

/** Returns the totals of a recording and of its laps. Only those of the laps are rounded. */
export function summarise(analysis: Analysis, kilograms: number): { total: Summary; laps: Summary[] } {
  const measured = lapRangesOf(analysis).map(([from, to]) => measureSamples(analysis, kilograms, from, to));
  const told = analysis.laps.map(({ totals }): Totals => {
    return { ...totals, ...(analysis.discipline === 'swim' && totals?.meters === 0 && AT_REST) };
  });
  for (const name of Object.keys(SHARED) as (keyof typeof SHARED)[])
    shareOut(name, measured, told, analysis.totals?.[name]);
  const laps = measured.map((lap, index) => withTotals(lap, told[index]));
  // If a lap of a run has no samples, assume level ground.
  if (analysis.levelSpeed) for (const lap of laps) lap.levelMeters ??= lap.meters;
  const all = combined(laps);
  // Measure the best pace over the whole run: it may span several laps, and a short lap may be just a sprint.
  const { maxSpeed, maxLevelSpeed } = analysis.levelSpeed
    ? measureSamples(analysis, kilograms, 0, analysis.seconds.length)
    : all;
  const whole = { ...all, maxSpeed, maxLevelSpeed, elapsedSeconds: analysis.seconds.at(-1)! };
  return {
    total: withTotals(whole, analysis.totals),
    laps: laps.map((lap) => rounded(lap, LAP_DECIMALS)),
  };
}

/** Combines the totals of a session's legs or files, and rounds them. */
export const summaryOfAll = (totals: Summary[]): Summary => rounded(combined(totals), TOTAL_DECIMALS);
