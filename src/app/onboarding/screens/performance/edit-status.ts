import { DISCIPLINE_STEPS } from './disciplines';
import type { Discipline, PerformanceEditStatus, Stage } from './performance.records';

/**
 * Returns the stage with which a step starts. A threshold power or running pace needs no distance, so the step starts
 * with the value itself ("ftp").
 */
export const firstStageOf = ({ type, mode }: Pick<PerformanceEditStatus, 'type' | 'mode'>): Stage =>
  type !== 'swim' && mode === 'manual' ? 'ftp' : 'metric';

/**
 * Returns the status with which a step opens. `stored` is the last stored status, which may belong to another
 * discipline.
 */
export function statusOnOpening(
  type: Discipline,
  mode: string,
  stored: PerformanceEditStatus | null,
): PerformanceEditStatus {
  const status: PerformanceEditStatus = {
    type,
    step: 'metric',
    metric: null,
    mode,
    value: null,
    autoMode: null,
    confirmedValue: null,
    longestTime: DISCIPLINE_STEPS[type].longest.usual,
    assessment: null,
    ...(stored?.type === type && stored),
  };
  if (firstStageOf({ type, mode }) === 'ftp') return { ...status, mode, step: 'ftp' };
  // Discard the value: a threshold, in watts or as a pace, must not be taken for the time of a race.
  if (firstStageOf(status) === 'ftp') return { ...status, mode, step: 'metric', value: null };
  return { ...status, mode };
}
