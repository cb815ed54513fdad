import type { Channel, Lap } from '../recording.ts';
import { metersBetween } from '../terrain.ts';
import { isKnown, median } from './activity.ts';

/** By how many metres a jump in position or distance may exceed what the athlete can have covered in the meantime. */
const LEEWAY_METERS = 50;
const LONGEST_STRAY_SAMPLES = 30;
const SPEED_WINDOW_SECONDS = 5;

/** Returns the median speed between consecutive samples. Ignores those without movement. */
export function usualSpeedOf(seconds: Channel, meters: Channel | undefined): number {
  const speeds = meters?.map((value, at) => (value - meters[at - 1]!) / (seconds[at]! - seconds[at - 1]!));
  return median(speeds?.filter((speed) => speed > 0) ?? []) || 0;
}

/**
 * Returns each sample's distance along the track, or NaN for one without a position. Also removes stray positions from
 * `latitude` and `longitude`: a few that lie far off the track, if the track soon continues where it was.
 */
export function followTrack(seconds: Channel, latitude: Channel, longitude: Channel, fastest: number): Channel {
  const fixes = [...latitude.keys()].filter((at) => isKnown(latitude[at]));
  const position = (at: number) => ({ latitude: latitude[at]!, longitude: longitude[at]! });
  const stepOf = (from: number, to: number) => metersBetween(position(from), position(to));
  const meters = latitude.map(() => NaN);
  let [last, lastMove, total] = [fixes[0]!, fixes[0]!, 0];
  const canReach = (to: number) => stepOf(last, to) <= LEEWAY_METERS + fastest * (seconds[to]! - seconds[lastMove]!);

  fixes.forEach((at, place) => {
    if (canReach(at)) total += stepOf(last, at);
    else if (last === fixes[0] && place === 1) latitude[last] = longitude[last] = NaN;
    else if (fixes.slice(place + 1, place + LONGEST_STRAY_SAMPLES).some(canReach)) {
      latitude[at] = longitude[at] = NaN;
      return;
    }
    // A device without a signal repeats its last position. Once it has a signal again, a long jump is plausible, so the
    // time since the last real change is what counts.
    if (stepOf(last, at) !== 0) lastMove = at;
    [last, meters[at]] = [at, total];
  });
  return meters;
}

/**
 * Turns the device's distances into a single count, from 0 and without jumps. Some devices restart their count at each
 * lap or sport.
 */
export function followCount(seconds: Channel, counts: Channel, fastest: number): Channel {
  let [total, last, lastMove] = [0, 0, 0];
  return counts.map((count, at) => {
    if (!(count > 0)) return count === 0 && total === 0 ? 0 : NaN;
    const isSpike = counts[at + 1]! >= last && counts[at + 1]! < count - LEEWAY_METERS;
    if (isSpike && last > 0) return NaN;
    const step = count < last / 2 ? count : count - last;
    if (step <= 0) return total;
    if (step <= LEEWAY_METERS + fastest * (seconds[at]! - lastMove)) total += step;
    [last, lastMove] = [count, seconds[at]!];
    return total;
  });
}

/** Returns the distances with the first one set to 0 and the missing ones interpolated. */
export function withoutHoles(seconds: Channel, meters: Channel): Channel {
  const filled = meters.slice();
  let last = 0;
  filled[0] = 0;
  for (let at = 1; at < filled.length; at++) {
    if (!isKnown(filled[at])) continue;
    const speed = (filled[at]! - filled[last]!) / (seconds[at]! - seconds[last]!);
    for (let hole = last + 1; hole < at; hole++)
      filled[hole] = filled[last]! + speed * (seconds[hole]! - seconds[last]!);
    last = at;
  }
  return filled.fill(filled[last]!, last);
}

export function metersFromSpeed(durations: Channel, speed: Channel): Channel {
  let total = 0;
  return speed.map((value, at) => (total += value * durations[at]! || 0));
}

/** Gives each sample the average speed of its lap, for files in which only the laps have a distance. */
export function speedFromLaps(durations: Channel, laps: Lap[]): Channel {
  const speed = new Float64Array(durations.length);
  laps.forEach(({ from, totals }, index) => {
    const to = laps[index + 1]?.from;
    const seconds = durations.subarray(from, to).reduce((a, b) => a + b, 0);
    if (seconds) speed.fill((totals?.meters ?? 0) / seconds, from, to);
  });
  return speed;
}

/**
 * Calculates the speed from the distances. Because positions jitter, the speed is averaged over a few seconds before
 * and after each sample, but not across a pause.
 */
export function speedFromMeters(seconds: Channel, durations: Channel, meters: Channel): Channel {
  const isNear = (other: number, at: number) => Math.abs(seconds[other]! - seconds[at]!) <= SPEED_WINDOW_SECONDS;
  return meters.map((_, at) => {
    let [from, to, time] = [at, at, 0];
    while (durations[from] && (from === at || isNear(from - 1, at))) time += durations[from--]!;
    while (durations[to + 1] && isNear(to + 1, at)) time += durations[++to]!;
    return time ? (meters[to]! - meters[from]!) / time : 0;
  });
}
