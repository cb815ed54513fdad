import type { Channel } from '../recording.ts';
import { median, type Pause } from './activity.ts';

const SHORTEST_GAP_SECONDS = 20;
/** A gap between samples counts as a standstill if the athlete moved at no more than this share of the usual speed. */
const HARDLY_MOVING = 0.15;

/** Returns for each sample whether it ends a standstill: a far longer gap than usual with hardly any distance. */
function standstillsOf(seconds: Channel, meters: Channel | undefined, usualSpeed: number): boolean[] {
  const gaps = seconds.map((time, index) => time - (seconds[index - 1] ?? time));
  const longest = Math.max(SHORTEST_GAP_SECONDS, 4 * median(gaps));
  return Array.from(
    gaps,
    (gap, index) =>
      gap > longest && !(meters && meters[index]! - meters[index - 1]! > HARDLY_MOVING * usualSpeed * gap),
  );
}

function timerSeconds(seconds: Channel, pauses: Pause[]): Channel {
  let first = 0;
  return seconds.map((to, index) => {
    const from = seconds[index - 1] ?? to;
    let running = to - from;
    while (pauses[first] && pauses[first]![1] <= from) first++;
    for (let at = first; pauses[at] && pauses[at]![0] < to; at++) {
      running -= Math.min(to, pauses[at]![1]) - Math.max(from, pauses[at]![0]);
    }
    return running;
  });
}

interface Clues {
  meters?: Channel;
  usualSpeed: number;
  /** The pauses that the file contains, in seconds since the start, like the samples. */
  pauses?: Pause[];
  /** The total time on the device's timer, or 0 if the file doesn't contain it. */
  timer: number;
}

/**
 * Returns for each sample the seconds since the one before, without pauses. Some devices don't record every stop, so
 * the pauses are determined in several ways, and the result that fits the timer's total is used.
 */
export function durationsOf(seconds: Channel, { meters, usualSpeed, pauses, timer }: Clues): Channel {
  const standstills = standstillsOf(seconds, meters, usualSpeed);
  const withoutStandstills = (durations: Channel) => durations.map((each, index) => (standstills[index] ? 0 : each));
  const [whole, byTimer] = [timerSeconds(seconds, []), pauses && timerSeconds(seconds, pauses)];
  const readings = [...(byTimer ? [byTimer, withoutStandstills(byTimer)] : []), withoutStandstills(whole), whole];
  const errorOf = (durations: Channel) => Math.abs(durations.reduce((a, b) => a + b) - timer);
  return timer
    ? readings.reduce((best, each) => (errorOf(each) < errorOf(best) - timer / 100 ? each : best))
    : readings[0]!;
}
