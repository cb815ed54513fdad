import { addDays, type Day } from '#core/time/days';
import { toTenth } from './amounts';
import type { DailyLoads } from './daily-loads';
import type { LoadMeasure, Sport } from './stress.records';

export type SummaryMeasure = LoadMeasure | 'readiness';

/** A marked drop in load within this number of days lowers readiness. */
export const LOOK_BACK_DAYS = 14;

const oneToTen = (score: number) => Math.min(Math.max(score, 1), 10);

/**
 * Returns a score from 1 to 10. The further the recent stress is below the usual load, the higher the score. A marked
 * drop from `earlierLoad` to `load` lowers it.
 */
export function readinessScore(load: number, rts: number, rtsSeven: number, earlierLoad?: number | null): number {
  const spare = load - (rts + rtsSeven) / 2;
  const ratio = spare / load;
  const boost = load < 100 && spare > 0 ? 100 / load : 1;
  const score = Number.isNaN(ratio) ? 10 : oneToTen(10 * ((ratio < 0 ? ratio / 2 : ratio) + 0.5) * boost);
  const drop = earlierLoad ? (earlierLoad - load) / earlierLoad : 0;
  return toTenth(drop > 0.05 ? oneToTen(score - 20 * drop) : score);
}

/**
 * Returns a measure's value on a day, or on the last day before it that has rows. Readiness is undefined if all
 * measures were 0 on that day, and the load was also 0 two weeks earlier.
 */
export function summaryValue(loads: DailyLoads, sports: Sport[], measure: SummaryMeasure, at: Day): number | undefined {
  if (!loads.days.length) return undefined;
  function actual(of: LoadMeasure, until = at): number {
    const day = loads.days.filter((one) => one <= until).at(-1) ?? until;
    return sports.reduce((sum, sport) => sum + (loads.valueOf(sport, day, 'actual', of) ?? 0), 0);
  }
  if (measure !== 'readiness') return actual(measure);
  const values = [actual('Drv'), actual('Rts'), actual('RtsSeven')] as const;
  const earlierLoad = actual('Drv', addDays(at, -LOOK_BACK_DAYS));
  return earlierLoad || values.some(Boolean) ? readinessScore(...values, earlierLoad) : undefined;
}

export const CHANGE_DAYS: Record<SummaryMeasure, number> = { Drv: 30, RtsSeven: 7, Rts: 1, readiness: 1 };

/** Returns how much a summary value has changed within the measure's `CHANGE_DAYS`. */
export function deltaValue(loads: DailyLoads, sports: Sport[], measure: SummaryMeasure, at: Day): number {
  const [now, then] = [at, addDays(at, -CHANGE_DAYS[measure])].map((day) => summaryValue(loads, sports, measure, day));
  return now === undefined || then === undefined ? 0 : toTenth(now - then);
}

const LEVELS = ['veryHigh', 'high', 'moderate', 'low'];

/**
 * The lowest value of each level in `LEVELS`. For measures of stress, it is multiplied by the number of disciplines.
 */
const textBreakpoints: Record<SummaryMeasure, number[]> = {
  Drv: [110, 80, 60, 50],
  RtsSeven: [130, 90, 50, 30],
  Rts: [180, 100, 60, 20],
  readiness: [8, 7, 5, 3],
};

/** Returns the message key for a value's level. */
export function summaryText(value: number, measure: SummaryMeasure, disciplinesCount: number): string {
  const factor = measure === 'readiness' ? 1 : Math.max(disciplinesCount, 1);
  return `lib.myMetrics.${LEVELS[textBreakpoints[measure].findIndex((start) => value >= start * factor)] ?? 'veryLow'}`;
}
