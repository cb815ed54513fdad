import { DISCIPLINE_STEPS } from './disciplines';
import type { Discipline, PerformanceEditStatus, Stage } from './performance.records';

/** A power or a running pace needs no distance, so those steps begin with the value. */
export const firstStageOf = ({ type, mode }: Pick<PerformanceEditStatus, 'type' | 'mode'>): Stage =>
  type !== 'swim' && mode === 'manual' ? 'ftp' : 'metric';

/** Where a step stands when it is opened in this mode, given what was left in storage. */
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
  // Watts or a pace that were typed by hand must not go on as the time of a race.
  if (firstStageOf(status) === 'ftp') return { ...status, mode, step: 'metric', value: null };
  return { ...status, mode };
}
