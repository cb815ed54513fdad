import { sum } from '../kit/sum.ts';
import { rangeOf, type Scale, type Sport, SPORTS, ZONES, type ZoneSeconds } from '../prescriptions/zones.ts';

/** How long each sport of a race takes. */
export type SportSeconds = Partial<Record<Sport, number>>;

const STRESS_PER_MINUTE = [0.4, 0.7, 1.05, 1.45, 1.9, 2.4];

/** Running pounds the body; water carries it. */
const STRESS_FACTORS: Record<string, number> = { swim: 0.8, run: 1.35, strength: 0.8, other: 0.7 };

/** What each zone adds, before the discipline's factor. */
export const stressByZone = (zoneSeconds: ZoneSeconds): number[] =>
  zoneSeconds.map((seconds, index) => (seconds / 60) * STRESS_PER_MINUTE[index]!);

/** A race is as hard on the body as its sports are, each by its share of the time. */
export function stressOf(type: string, zoneSeconds: ZoneSeconds, sportSeconds?: SportSeconds): number {
  if (!sportSeconds) return Math.round(sum(stressByZone(zoneSeconds)) * (STRESS_FACTORS[type] ?? 1));
  return sum(SPORTS.map((sport) => stressOf(sport, scaled(zoneSeconds, shareOf(sport, sportSeconds)))));
}

export const scaled = (zoneSeconds: ZoneSeconds, share: number): ZoneSeconds =>
  zoneSeconds.map((seconds) => seconds * share);

export const shareOf = (sport: Sport, sportSeconds: SportSeconds): number =>
  (sportSeconds[sport] ?? 0) / sum(Object.values(sportSeconds)) || 0;

/**
 * How closely a session followed its prescription, 0 to 100. It compares the time at or above each zone,
 * so that being one zone off costs less than being three off, and too much costs as too little does.
 */
export function executionScore(planned: ZoneSeconds, actual: ZoneSeconds): number {
  const atOrAbove = (zoneSeconds: ZoneSeconds) =>
    ZONES.map((zone) => sum(zoneSeconds.slice(zone - 1)) * (zone > 2 ? 2 : 1));
  const [asked, done] = [atOrAbove(planned), atOrAbove(actual)];
  const missed = sum(asked.map((seconds, index) => Math.abs(seconds - done[index]!)));
  // An easy session asks for little. Against that alone, a bit too much would be a failure.
  const larger = sum(asked.map((seconds, index) => Math.max(seconds, done[index]!)));
  return Math.round(100 * (1 - missed / larger));
}

/** An even effort at this share of the threshold, as time in zones. Between the targets of two zones it is in both. */
export function evenEffort(scale: Scale, share: number, seconds: number): ZoneSeconds {
  const targets = ZONES.map((zone) => rangeOf(scale, zone).target);
  const reached = targets.map((target, index) => {
    const below = targets[index - 1];
    return below ? Math.min(1, Math.max(0, (share - below) / (target - below))) : 1;
  });
  return reached.map((part, index) => seconds * (part - (reached[index + 1] ?? 0)));
}

/** The hardest effort that lasts so long, or a share of it. */
export const raceEffort = (seconds: number, intensity = 1): ZoneSeconds =>
  evenEffort('run', intensity * (seconds / 3600) ** -0.06, seconds);
