import type { IconName } from '#core/icons/icon-names';

interface ScreenKind {
  /** The last part of the message key for the line below the progress bar. */
  line: string;
  icon?: IconName;
  /** The discipline whose score is shown instead of an icon. */
  score?: 'swim' | 'bike' | 'run';
}

export interface OptimizedPlanProgressScreen extends ScreenKind {
  /** In per cent. */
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

/** Returns the screens in order; the last one says that the race was added. RunQor has none for swim and bike. */
export function progressScreens(isRunQor: boolean): OptimizedPlanProgressScreen[] {
  const kinds = KINDS.filter(({ score = 'run' }) => !isRunQor || score === 'run');
  return kinds.map((kind, index) => ({ ...kind, progress: Math.round((100 * (index + 1)) / kinds.length) }));
}
