import { isKnown, type Point } from './activity.ts';

const LONGEST_BREAK_SECONDS = 86_400;
/** An added point gets the sensor values of the next one if that is at most this many seconds later. */
const LONGEST_HOLD_SECONDS = 60;

/**
 * Returns the indexes of the longest subsequence of points whose times never decrease. This leaves out points with a
 * wrong time.
 */
function chronologicalIndexes(points: Point[]): number[] {
  const ends = [] as number[];
  const previous = new Int32Array(points.length);
  points.forEach(({ time }, index) => {
    if (!isKnown(time)) return;
    let [low, high] = [0, ends.length];
    while (low < high) {
      const middle = (low + high) >> 1;
      if (points[ends[middle]!]!.time <= time) low = middle + 1;
      else high = middle;
    }
    previous[index] = ends[low - 1] ?? -1;
    ends[low] = index;
  });
  const indexes: number[] = [];
  for (let index = ends.at(-1) ?? -1; index >= 0; index = previous[index]!) indexes.push(index);
  return indexes.reverse();
}

/**
 * Returns the largest group of points without a gap of more than a day. Points outside it were recorded when the device
 * was switched on by mistake, or before it knew the date.
 */
function mainStretch(points: Point[], indexes: number[]): number[] {
  const stretches: number[][] = [];
  indexes.forEach((index, place) => {
    const gap = points[index]!.time - Number(points[indexes[place - 1]!]?.time);
    if (gap <= LONGEST_BREAK_SECONDS) stretches.at(-1)!.push(index);
    else stretches.push([index]);
  });
  return stretches.reduce((best, stretch) => (stretch.length > best.length ? stretch : best), []);
}

const knownOf = (point: Point) => Object.fromEntries(Object.entries(point).filter(([, value]) => isKnown(value)));

/**
 * Returns at most one point per second, in the order of the file, which is that of the route. A point whose time jumps
 * gets a time between those of its neighbours. Points of the same second are merged, since some devices write one for
 * each sensor.
 */
export function inOrder(points: Point[]): Point[] {
  const trusted = mainStretch(points, chronologicalIndexes(points));
  const ordered: Point[] = [];
  function add(point: Point, exactTime: number): void {
    const time = Math.floor(exactTime);
    const same = ordered.at(-1)?.time === time ? ordered.pop() : undefined;
    if (!same) ordered.push({ ...point, time });
    else if (exactTime === point.time) ordered.push({ ...same, ...knownOf(point), time });
    else ordered.push({ ...point, ...knownOf(same), time });
  }

  trusted.forEach((from, place) => {
    const to = trusted[place + 1] ?? from;
    const { time } = points[from]!;
    add(points[from]!, time);
    for (let index = from + 1; index < to; index++) {
      add(points[index]!, time + ((points[to]!.time - time) * (index - from)) / (to - from));
    }
  });
  return ordered;
}

/**
 * Adds a point at each of the given times that has none. It gets the sensor values of the next point if that is near.
 * The times must be whole seconds in ascending order.
 */
export function withPointsAt(points: Point[], times: number[]): Point[] {
  const all: Point[] = [];
  let index = 0;
  for (const time of times) {
    while (index < points.length && points[index]!.time <= time) all.push(points[index++]!);
    if (all.at(-1)?.time === time) continue;
    const next = points[index];
    const isNear = next && next.time - time <= LONGEST_HOLD_SECONDS;
    all.push(isNear ? { ...next, time, meters: NaN, latitude: NaN, longitude: NaN } : { time });
  }
  return all.concat(points.slice(index));
}
