import type { StressMeasure } from '#diagnostics/stress/stress.records';
import { sum } from '../kit/sum.ts';
import { ZONES, type ZoneSeconds } from '../prescriptions/zones.ts';
import { stressByZone } from '../schedule/scores.ts';
import { plannedStressOf, type Session } from '../schedule/sessions.ts';

/** A session without any time in zones is taken for an easy one. */
const EASY: ZoneSeconds = [0, 1];

/** A session's stress or seconds in zones 1 to 6: whole numbers that add up to what its own page shows. */
function byZone(measure: StressMeasure, total: number, zoneSeconds: ZoneSeconds): number[] {
  const seconds = sum(zoneSeconds) > 0 ? zoneSeconds : EASY;
  const weights = measure === 'stress' ? stressByZone(seconds) : seconds;
  const upTo = (zone: number) => Math.round((total * sum(weights.slice(0, zone))) / sum(weights));
  return ZONES.map((zone) => upTo(zone) - upTo(zone - 1));
}

export function plannedByZone(session: Session, measure: StressMeasure): number[] {
  const total = measure === 'stress' ? plannedStressOf(session) : session.plannedSeconds;
  return byZone(measure, total, session.plannedZoneSeconds);
}

export function actualByZone({ completion }: Session, measure: StressMeasure): number[] {
  const total = measure === 'stress' ? completion?.stress : completion?.seconds;
  return byZone(measure, total ?? 0, completion?.zoneSeconds ?? []);
}
