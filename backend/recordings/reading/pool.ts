import { YARD_TO_METER } from '#core/constants/units';
import { sum } from '../../kit/sum.ts';
import type { Channel, Pool, Totals } from '../recording.ts';
import { type Activity, isKnown, type Span } from './activity.ts';
import { timerOf } from './spans.ts';

const USUAL_POOLS = [25, 25 * YARD_TO_METER, 20, 100 / 3];
const FASTEST_LAP_SPEED = 2.2;

/**
 * Whether an activity looks like a pool swim, for which TCX has no name: it has slow laps of whole pool lengths, with
 * rests between them, and no positions.
 */
export function looksLikePoolSwim({ laps, points }: Activity): boolean {
  const swum = laps.filter(({ totals }) => totals.meters);
  const isWhole = (lengths: number) => Math.abs(lengths - Math.round(lengths)) < 0.02;
  return (
    swum.length > 0 &&
    swum.length < laps.length &&
    !points.some(({ latitude }) => latitude) &&
    swum.every((lap) => lap.totals.meters! / timerOf(lap) < FASTEST_LAP_SPEED) &&
    USUAL_POOLS.some((pool) => swum.every(({ totals }) => isWhole(totals.meters! / pool)))
  );
}

/**
 * Returns the pool lengths with stroke rates. If a length starts before the end of the previous one, its start is moved
 * to that end.
 */
export function lengthsInOrder(lengths: Span[], start: number): Span[] {
  let end = start;
  return lengths.filter(timerOf).map((length) => {
    const { strokes, cadence = (60 * Number(strokes)) / timerOf(length) } = length.totals;
    const from = length.start > end ? length.start : end;
    end = from + timerOf(length);
    return { start: from, totals: { ...length.totals, cadence } };
  });
}

/**
 * Calculates distance, speed and stroke rate from the lengths of a pool swim. In the file's samples, these values are
 * missing or lag behind by a length.
 */
export function channelsOfLengths(times: number[], lengths: Span[], pool: Pool) {
  const channel = (): Channel => new Float64Array(times.length);
  const [meters, speed, cadence] = [channel(), channel(), channel()];
  let done = 0;
  times.forEach((time, at) => {
    while (lengths[done] && lengths[done]!.start + timerOf(lengths[done]!) < time) done++;
    const length = lengths[done];
    const share = length ? Math.max(0, time - length.start) / timerOf(length) : 0;
    meters[at] = (done + share) * pool.meters;
    if (length && share) [speed[at], cadence[at]] = [pool.meters / timerOf(length), length.totals.cadence!];
  });
  return { meters, speed, cadence: cadence.some(Boolean) ? cadence : undefined };
}

function totalsOfLengths(lengths: Span[], pool: Pool): Totals {
  if (lengths.length === 0) return {};
  const valuesOf = (name: 'strokes' | 'cadence') => lengths.map(({ totals }) => totals[name]).filter(isKnown);
  const strokes = [...new Set(lengths.flatMap(({ totals }) => totals.stroke ?? []))];
  return {
    meters: lengths.length * pool.meters,
    movingSeconds: sum(lengths.map(timerOf)),
    maxSpeed: pool.meters / lengths.map(timerOf).reduce((a, b) => Math.min(a, b)),
    maxCadence: valuesOf('cadence').reduce((a, b) => Math.max(a, b), 0),
    strokes: valuesOf('strokes').length > 0 ? sum(valuesOf('strokes')) : undefined,
    stroke: strokes.length > 1 ? 'mixed' : strokes[0],
  };
}

/** Returns the totals of each lap, calculated from its lengths. A lap without lengths is a rest. */
export function lapTotalsOfLengths(laps: Span[], lengths: Span[], pool: Pool): Totals[] {
  let next = 0;
  return laps.map((_, index) => {
    const [first, end] = [next, laps[index + 1]?.start ?? Infinity];
    while (lengths[next] && lengths[next]!.start + timerOf(lengths[next]!) / 2 < end) next++;
    return { meters: 0, ...totalsOfLengths(lengths.slice(first, next), pool) };
  });
}
