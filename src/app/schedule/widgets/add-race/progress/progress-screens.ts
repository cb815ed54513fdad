import type { IconName } from '#core/icons/icon-names';

interface ScreenKind {
  /** The end of the message key of the line under the bar. */
  line: string;
  icon?: IconName;
  /** The discipline whose score stands in place of a picture. */
  score?: 'swim' | 'bike' | 'run';
}

export interface OptimizedPlanProgressScreen extends ScreenKind {
  /** Per cent. */
  progress: number;
}

const KINDS: ScreenKind[] = [
  { line: 'review' },
  { line: 'swimQorScore', score: 'swim' },
  { line: 'bikeQorScore', score: 'bike' },
  { line: 'runQorScore', score: 'run' },
  { line: 'trainingSchedule', icon: 'calendar-stats' },
  { line: 'trainingSession', icon: 'chart-histogram' },
  { line: 'trainingPhaseCalculations', icon: 'calculator' },
  { line: 'populatingCalendar', icon: 'calendar-event' },
  { line: 'optimizationCompleted', icon: 'circle-check' },
];

/** In their order; the last says that the race is added. The running application knows no swim and no bike. */
export function progressScreens(isRunQor: boolean): OptimizedPlanProgressScreen[] {
  const kinds = KINDS.filter(({ score = 'run' }) => !isRunQor || score === 'run');
  return kinds.map((kind, index) => ({ ...kind, progress: Math.round((100 * (index + 1)) / kinds.length) }));
}
