import { randomFor } from '../kit/random.ts';
import type { Position } from '../places/weather.ts';
import type { Channel } from './recording.ts';

const TURN = 2 * Math.PI;
const METERS_PER_DEGREE = 111_320;

/**
 * Returns a function that gives the metres above the start at any distance along a loop. The loop has one long hill,
 * with shorter ones on top of it.
 */
export function hillsOf(seed: string, loopMeters: number): (meters: number) => number {
  const random = randomFor(`${seed} hills`);
  const waves = [loopMeters, 3500, 1100].map((wanted) => {
    const length = loopMeters / Math.max(1, Math.round(loopMeters / wanted));
    return { length, height: (length / TURN) * (0.006 + 0.01 * random()), shift: length === loopMeters ? 0 : random() };
  });
  return (meters) => {
    let altitude = 0;
    for (const { length, height, shift } of waves)
      altitude += height * (1 - Math.cos(TURN * (meters / length + shift)));
    return altitude;
  };
}

const CORNERS = 600;

/** Returns a position for each distance of a recording, on a winding loop that starts and ends at home. */
export function loopFrom(home: Position, seed: string, meters: Channel): { latitude: Channel; longitude: Channel } {
  const random = randomFor(`${seed} loop`);
  const bends = [2, 3, 5, 9, 17, 31].map((count) => ({
    count,
    depth: (0.2 + 0.35 * random()) / count,
    shift: random(),
  }));
  const heading = random() * TURN;
  const corners = Array.from({ length: CORNERS + 1 }, (_, index) => {
    const share = index / CORNERS;
    const radius = bends.reduce(
      (r, { count, depth, shift }) => r + depth * Math.sin(TURN * (count * share + shift)),
      1,
    );
    return { east: radius * Math.cos(heading + TURN * share), north: radius * Math.sin(heading + TURN * share), at: 0 };
  });
  corners.reduce((before, corner) => {
    corner.at = before.at + Math.hypot(corner.east - before.east, corner.north - before.north);
    return corner;
  });

  const scale = meters.at(-1)! / corners.at(-1)!.at;
  const [latitude, longitude] = [new Float64Array(meters.length), new Float64Array(meters.length)];
  let passed = 0;
  meters.forEach((distance, index) => {
    while (passed < CORNERS - 1 && corners[passed + 1]!.at * scale < distance) passed++;
    const [from, to] = [corners[passed]!, corners[passed + 1]!];
    const share = (distance / scale - from.at) / (to.at - from.at);
    const degrees = (axis: 'east' | 'north') =>
      ((from[axis] + share * (to[axis] - from[axis]) - corners[0]![axis]) * scale) / METERS_PER_DEGREE;
    latitude[index] = home.latitude + degrees('north');
    longitude[index] = home.longitude + degrees('east') / Math.cos((home.latitude * TURN) / 360);
  });
  return { latitude, longitude };
}

export function metersBetween(a: Position, b: Position): number {
  const east = (b.longitude - a.longitude) * Math.cos((a.latitude * TURN) / 360);
  return Math.hypot(east, b.latitude - a.latitude) * METERS_PER_DEGREE;
}

/** Returns the effort of running on a slope, relative to level ground. */
export const costOfGrade = (grade: number): number => 1 + 3 * grade + 15 * grade * grade;
