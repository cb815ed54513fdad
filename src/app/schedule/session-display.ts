import { TranslateHolder } from '#core/language/translate-holder';
import { formatDuration } from '#core/time/format-duration';
import { TimeUtils } from '#core/time/time-utils';
import type { ScheduledSession, UlvMeasure } from './schedule.records';
import { disciplineOf, secondsOf } from './session-rules';

/** A level of training stress, from "s1" (very low) to "s5" (very high). The kit's colour classes have these names. */
export type StressClass = 's1' | 's2' | 's3' | 's4' | 's5';

const STRESS_BANDS: Record<StressClass, { label: string; range: string }> = {
  s1: { label: 'stressLabels.veryLowStress', range: '<20' },
  s2: { label: 'stressLabels.lowStress', range: '20-29' },
  s3: { label: 'stressLabels.moderateStress', range: '30-54' },
  s4: { label: 'stressLabels.highStress', range: '55-89' },
  s5: { label: 'stressLabels.veryHighStress', range: '>90' },
};

export const INTENSITY_ICONS = { POWER: 'bolt-filled', PACE: 'clock-filled', HR: 'heart-filled' } as const;

/** Formats "06:30AM" as "6:30 am". */
export function getSessionTime(sessionTime: string | null | undefined): string {
  const [, hour, minutes, half] = /^(0?[1-9]|1[0-2]):([0-5]\d) ?([ap]m)$/i.exec(sessionTime ?? '') ?? [];
  return half ? `${Number(hour)}:${minutes} ${half.toLowerCase()}` : '--:--';
}

/** Formats seconds as "1h 30m". Returns an empty string if there is no duration. */
export const convertToHHMMmob = (total: string | number | null | undefined): string =>
  TimeUtils.convertToHHMMmob(secondsOf(total));

/** Formats seconds as "0:45", "5:30" or "1:05:30". */
export function convertToHHMMSS(total: string | number | null | undefined): string {
  const seconds = secondsOf(total);
  return formatDuration(seconds, seconds < 3600 ? 'm:ss' : 'H:mm:ss');
}

export function getStressClass(score: number | null | undefined): StressClass | '' {
  if (!score) return '';
  if (score < 20) return 's1';
  if (score <= 29) return 's2';
  if (score <= 54) return 's3';
  return score <= 89 ? 's4' : 's5';
}

/** Returns a text such as "High Stress" or, with the range, "High Stress (55-89)". */
export function getStressString(score: number | null | undefined, withRange = false): string {
  const band = getStressClass(score);
  if (!band) return '';
  const { label, range } = STRESS_BANDS[band];
  return TranslateHolder.instant(label) + (withRange ? ` (${range})` : '');
}

/**
 * Returns the measure whose icon is shown beside a session's stress. If the member prefers power for runs, a run whose
 * stress was computed from pace gets the icon for power.
 */
export function intensityOf(
  session: ScheduledSession,
  stress: UlvMeasure | undefined,
  runIntensityMetric: string | undefined,
): keyof typeof INTENSITY_ICONS | undefined {
  const measure = stress?.intensityType;
  if (measure === 'PACE' && disciplineOf(session) === 'run' && runIntensityMetric === 'Power') return 'POWER';
  return measure === 'POWER' || measure === 'PACE' || measure === 'HR' ? measure : undefined;
}

/** Returns the execution score. If it is empty or 0, the score by heart rate is used, if there is one. */
export function getScore({ achievement, achievementHr }: ScheduledSession): string {
  const score = achievement || achievementHr || (achievement === 0 ? 0 : 'na');
  return score === 'na' ? 'N/A' : String(score);
}

/** Whether this is a swim, ride or run. These sessions have a workout profile, a score and experience points. */
export const isEnduranceSession = (session: ScheduledSession): boolean =>
  ['swim', 'bike', 'run'].includes(disciplineOf(session));
