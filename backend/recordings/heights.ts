import type { Channel, Recording } from './recording.ts';

const SMOOTHING_SECONDS = 10;
/** Rises and dips smaller than this are ignored as sensor noise. */
const SMALLEST_HILL_METERS = 2;
/** The fastest plausible change in altitude, in metres per second. */
const FASTEST_CLIMB = 6;

/** Returns each sample's height above the start, as a moving average. Ignores jumps, and changes during a pause. */
export function smoothHeightsOf(altitude: Channel, { seconds, durations }: Recording): Channel {
  const heights = new Float64Array(altitude.length);
  for (let at = 0, last = NaN, time = 0, height = 0; at < altitude.length; at++) {
    time += durations[at]!;
    if (!Number.isNaN(altitude[at])) {
      if (Math.abs(altitude[at]! - last) <= FASTEST_CLIMB * time) height += altitude[at]! - last;
      last = altitude[at]!;
      time = 0;
    }
    heights[at] = height;
  }

  const smooth = new Float64Array(heights.length);
  for (let at = 0, from = 0, to = 0, total = 0; at < heights.length; at++) {
    // Near the start and the end, average over fewer seconds. A window cut off on one side would flatten slopes.
    const reach = Math.min(SMOOTHING_SECONDS, seconds[at]!, seconds.at(-1)! - seconds[at]!);
    while (to < heights.length && seconds[to]! <= seconds[at]! + reach) total += heights[to++]!;
    while (seconds[from]! < seconds[at]! - reach) total -= heights[from++]!;
    smooth[at] = total / (to - from);
  }
  return smooth;
}

/**
 * Returns the metres climbed with each sample, negative for a descent. When a climb turns into a descent or the
 * reverse, the change is ignored until it reaches `SMALLEST_HILL_METERS`, and then counts in full.
 */
export function climbsOf(heights: Channel): Channel {
  const climbs = new Float64Array(heights.length);
  for (let at = 0, level = heights[0]!, direction = 0; at < heights.length; at++) {
    const change = heights[at]! - level;
    if (change * direction <= 0 && Math.abs(change) < SMALLEST_HILL_METERS) continue;
    climbs[at] = change;
    level += change;
    direction = Math.sign(change);
  }
  return climbs;
}
