import { sum } from '../../kit/sum.ts';
import { type Activity, isKnown, type Span } from './activity.ts';
import { endOf, inSequence, SLACK_SECONDS, timerOf } from './spans.ts';

/** The start and end of an activity, and its laps. All times are whole seconds since 1970. */
export interface Timeline {
  start: number;
  end: number;
  laps: Span[];
}

/** How many seconds a device may take to write its first sample. */
const LATEST_FIRST_SAMPLE = 300;

/**
 * Returns an activity's start in seconds: the first start in the file that fits the samples, or else the first sample's
 * time. The samples must be in order.
 */
function startOf(activity: Activity, seconds: number): number {
  const { points, laps, lengths = [], totals } = activity;
  const told = [activity, ...laps, ...lengths].map(({ start }) => start).filter(isKnown);
  if (points.length === 0) return told[0] ?? NaN;
  const [first, last] = [points[0]!.time, points.at(-1)!.time];
  const unsampled = Math.max(0, Math.max(seconds, totals.elapsedSeconds ?? 0) - (last - first));
  const latest = seconds ? Math.max(first, last - seconds + SLACK_SECONDS) : first;
  return told.find((start) => start >= first - unsampled - LATEST_FIRST_SAMPLE && start <= latest) ?? first;
}

export function timelineOf(activity: Activity): Timeline {
  const { points, totals, lengths = [] } = activity;
  const lapSeconds = sum(activity.laps.map(timerOf));
  const start = Math.floor(startOf(activity, timerOf(activity) || lapSeconds));
  const lastSample = Math.max(points.at(-1)?.time ?? start, start + timerOf(activity));

  // Ignore the start of a lap if it is far from the samples' times, as it then comes from another clock.
  const latestStart = points.length > 0 ? Math.max(lastSample, start + lapSeconds) : Infinity;
  const isBelievable = (time: number) => time >= start - LATEST_FIRST_SAMPLE && time <= latestStart;
  const placed = activity.laps
    .map((lap) => (isBelievable(lap.start) ? lap : { ...lap, start: NaN }))
    .filter((lap) => timerOf(lap) > 0 || (lap.start < lastSample && lap.totals.seconds !== 0));
  const laps = inSequence(placed, start, totals.seconds || lastSample - start || Infinity);

  const last = laps.at(-1);
  const lastSpan = last ?? (points.length > 0 ? undefined : lengths.at(-1));
  const end = Math.floor(Math.max(lastSample, (lastSpan && lastSpan.start + timerOf(lastSpan)) || start));

  // Add the last lap if it is missing. Some devices don't close it, and a truncated file has lost it.
  const unlapped = Number(totals.seconds) - sum(laps.map(timerOf));
  const isLeftOpen = last && timerOf(last) > 0 && endOf(last) < end - SLACK_SECONDS;
  if (!last) laps.push({ start, totals });
  else if (isLeftOpen && (activity.isTorn || unlapped > SLACK_SECONDS)) laps.push({ start: endOf(last), totals: {} });

  const inside = (time: number) => Math.min(end, Math.max(start, Math.floor(time)));
  return { start, end, laps: laps.map((lap, index) => ({ ...lap, start: index > 0 ? inside(lap.start) : start })) };
}
