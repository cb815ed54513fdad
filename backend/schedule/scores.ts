import { sum } from '../kit/sum.ts';
import { rangeOf, type Scale, type Sport, SPORTS, ZONES, type ZoneSeconds } from '../prescriptions/zones.ts';

/** How many seconds each sport of a race takes. */
export type SportSeconds = Partial<Record<Sport, number>>;

const STRESS_PER_MINUTE = [0.4, 0.7, 1.05, 1.45, 1.9, 2.4];

/** Factors for the stress of a discipline, 1 for a ride. Running is harder on the body, and swimming easier. */
const STRESS_FACTORS: Record<string, number> = { swim: 0.8, run: 1.35, strength: 0.8, other: 0.7 };

/** Returns the stress from each zone, without the discipline's factor. */
export const stressByZone = (zoneSeconds: ZoneSeconds): number[] =>
  zoneSeconds.map((seconds, index) => (seconds / 60) * STRESS_PER_MINUTE[index]!);

/** Calculates a session's stress. That of a race is the sum over its sports, each with its share of the time. */
export function stressOf(type: string, zoneSeconds: ZoneSeconds, sportSeconds?: SportSeconds): number {
  if (!sportSeconds) return Math.round(sum(stressByZone(zoneSeconds)) * (STRESS_FACTORS[type] ?? 1));
  return sum(SPORTS.map((sport) => stressOf(sport, scaled(zoneSeconds, shareOf(sport, sportSeconds)))));
}

export const scaled = (zoneSeconds: ZoneSeconds, share: number): ZoneSeconds =>
  zoneSeconds.map((seconds) => seconds * share);

export const shareOf = (sport: Sport, sportSeconds: SportSeconds): number =>
  (sportSeconds[sport] ?? 0) / sum(Object.values(sportSeconds)) || 0;

/**
 * Returns how closely a session followed its prescription, from 0 to 100. The time at or above each zone is compared,
 * so being three zones off costs more than being one off. Too much effort lowers the score just as too little does.
 */
export function executionScore(planned: ZoneSeconds, actual: ZoneSeconds): number {
  const atOrAbove = (zoneSeconds: ZoneSeconds) =>
    ZONES.map((zone) => sum(zoneSeconds.slice(zone - 1)) * (zone > 2 ? 2 : 1));
  const [asked, done] = [atOrAbove(planned), atOrAbove(actual)];
  const missed = sum(asked.map((seconds, index) => Math.abs(seconds - done[index]!)));
  // Divide by the larger of planned and actual time. Compared with the little that an easy session asks for, even a
  // small excess would ruin its score.
  const larger = sum(asked.map((seconds, index) => Math.max(seconds, done[index]!)));
  return Math.round(100 * (1 - missed / larger));
}

/**
 * Returns the time in zones of an even effort at this share of the threshold. An effort between the targets of two
 * zones is split between them.
 */
export function evenEffort(scale: Scale, share: number, seconds: number): ZoneSeconds {
  const targets = ZONES.map((zone) => rangeOf(scale, zone).target);
  const reached = targets.map((target, index) => {
    const below = targets[index - 1];
    return below ? Math.min(1, Math.max(0, (share - below) / (target - below))) : 1;
  });
  return reached.map((part, index) => seconds * (part - (reached[index + 1] ?? 0)));
}

/** Returns the time in zones of a race effort: the hardest that can last for `seconds`, multiplied by `intensity`. */
export const raceEffort = (seconds: number, intensity = 1): ZoneSeconds =>
  evenEffort('run', intensity * (seconds / 3600) ** -0.06, seconds);
