import type { StressMeasure } from '#diagnostics/stress/stress.records';
import { sum } from '../kit/sum.ts';
import { ZONES, type ZoneSeconds } from '../prescriptions/zones.ts';
import { stressByZone } from '../schedule/scores.ts';
import { plannedStressOf, plannedZonesOf, type Session } from '../schedule/sessions.ts';

/** Used for a session without any time in zones: all of it counts as easy, in zone 2. */
const EASY: ZoneSeconds = [0, 1];

/** Divides a total in proportion to the weights. The parts are whole numbers that add up to the total. */
export function sharedOut(total: number, weights: number[]): number[] {
  const upTo = (count: number) => Math.round((total * sum(weights.slice(0, count))) / sum(weights));
  return weights.map((_, index) => upTo(index + 1) - upTo(index));
}

/** Returns a session's stress or seconds in zones 1 to 6. They add up to the total on the session's own page. */
function byZone(measure: StressMeasure, total: number, zoneSeconds: ZoneSeconds): number[] {
  const seconds = ZONES.map((_, index) => (sum(zoneSeconds) > 0 ? zoneSeconds : EASY)[index] ?? 0);
  return sharedOut(total, measure === 'stress' ? stressByZone(seconds) : seconds);
}

export function plannedByZone(session: Session, measure: StressMeasure): number[] {
  const total = measure === 'stress' ? plannedStressOf(session) : session.plannedSeconds;
  return byZone(measure, total, plannedZonesOf(session));
}

export function actualByZone({ completion }: Session, measure: StressMeasure): number[] {
  const total = measure === 'stress' ? completion?.stress : completion?.seconds;
  return byZone(measure, total ?? 0, completion?.zoneSeconds ?? []);
}
