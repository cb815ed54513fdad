import { TranslateHolder } from '#core/language/translate-holder';
import { TimeUtils } from '#core/time/time-utils';
import {
  type AnswerCheck,
  clockTimeWithin,
  ManualScoreEntryValidators as Checks,
} from '#scores/manual-score-entry-validators';
import type { Member } from './disciplines';
import type { Metric, PerformanceEditStatus, PerformanceScoreRange } from './performance.records';

/** The checks of the steps, over the bounds that the manual score entry has too. */
const PerformanceValidators = {
  swimDistanceTimeValidator: (unit: Metric | null): AnswerCheck =>
    Checks.swimDistanceTimeValidator(unit === 'yards' ? 'yards' : 'meters'),

  /** A chosen level holds the pace to its range. The slowest level has no end but that of every pace. */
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

  /** Without a known system the pace is saved per mile, so it has those bounds. */
  runDistanceTimeValidator: (mode: string, distance: Metric | null, system: Member['measurementSystem']): AnswerCheck =>
    Checks.runDistanceTimeValidator(
      mode,
      distance === '5k' ? '5k' : '10k',
      system === 'metric' ? 'metric' : 'standard',
    ),
};

/** What is wrong with a step's value, as a text or a message key. An empty field is only not filled in yet. */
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
