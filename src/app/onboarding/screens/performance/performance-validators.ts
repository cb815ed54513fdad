import { TranslateHolder } from '#core/language/translate-holder';
import { TimeUtils } from '#core/time/time-utils';
import {
  type AnswerCheck,
  clockTimeWithin,
  ManualScoreEntryValidators as Checks,
} from '#scores/manual-score-entry-validators';
import type { Member } from './disciplines';
import type { Metric, PerformanceEditStatus, PerformanceScoreRange } from './performance.records';

/** The checks of the steps. They use the same limits as the manual score entry. */
const PerformanceValidators = {
  swimDistanceTimeValidator: (unit: Metric | null): AnswerCheck =>
    Checks.swimDistanceTimeValidator(unit === 'yards' ? 'yards' : 'meters'),

  /**
   * Limits the pace to the range of the chosen level of ability. The slowest level has no range, so the general limits
   * apply.
   */
  swimDistanceRangeValidator(unit: Metric | null, start: string, end: string): AnswerCheck {
    if (start === end) return PerformanceValidators.swimDistanceTimeValidator(unit);
    const opening = TranslateHolder.instant('swimPerformance.validators.distanceRangeError');
    const message = `${opening}${start} min ${TranslateHolder.instant('and')} ${end} min`;
    return clockTimeWithin({ min: start, max: end, message });
  },

  bikeDistanceTimeValidator(mode: string, distance: Metric | null): AnswerCheck {
    if (mode !== 'auto') return Checks.bikeFTPValidator();
    const rangeFault = Checks.bikeDistanceTimeValidator(distance ?? '');
    return (time) =>
      rangeFault(time) ??
      (time && !TimeUtils.isTimeValid(time) ? 'bikePerformance.validators.invalidFormat' : undefined);
  },

  /** Without a known measurement system, the pace is saved per mile, so the limits per mile apply. */
  runDistanceTimeValidator: (mode: string, distance: Metric | null, system: Member['measurementSystem']): AnswerCheck =>
    Checks.runDistanceTimeValidator(
      mode,
      distance === '5k' ? '5k' : '10k',
      system === 'metric' ? 'metric' : 'standard',
    ),
};

/**
 * Returns a value's error as text or message key. An empty value is wrong only if a swimmer has chosen a level of
 * ability.
 */
export function valueFault(
  value: string,
  { type, mode, metric }: Pick<PerformanceEditStatus, 'type' | 'mode' | 'metric'>,
  { measurementSystem }: Member,
  level: PerformanceScoreRange | null,
): string | undefined {
  if (type === 'bike') return PerformanceValidators.bikeDistanceTimeValidator(mode, metric)(value);
  if (type === 'run') return PerformanceValidators.runDistanceTimeValidator(mode, metric, measurementSystem)(value);
  if (!level) return PerformanceValidators.swimDistanceTimeValidator(metric)(value);
  if (!value) return 'error.fieldCannotBeEmpty';
  return PerformanceValidators.swimDistanceRangeValidator(metric, level.start, level.end)(value);
}
