import { TranslateHolder } from '#core/language/translate-holder';
import { TimeUtils } from '#core/time/time-utils';
import { clockTimeWithin, ManualScoreEntryValidators as Checks } from '#scores/manual-score-entry-validators';
import type { Member } from './disciplines';
import type { PerformanceEditStatus, PerformanceScoreRange } from './performance.records';

type Question = Pick<PerformanceEditStatus, 'type' | 'mode' | 'metric'>;

/** A chosen level holds the pace to its range. The slowest level has no end but that of every pace. */
function swimFault(pace: string, { metric }: Question, level: PerformanceScoreRange | null) {
  if (level && !pace) return 'error.fieldCannotBeEmpty';
  if (!level || level.start === level.end) {
    return Checks.swimDistanceTimeValidator(metric === 'yards' ? 'yards' : 'meters')(pace);
  }
  const { start, end } = level;
  const opening = TranslateHolder.instant('swimPerformance.validators.distanceRangeError');
  const message = `${opening}${start} min ${TranslateHolder.instant('and')} ${end} min`;
  return clockTimeWithin({ min: start, max: end, message })(pace);
}

function bikeFault(value: string, { mode, metric }: Question) {
  if (mode !== 'auto') return Checks.bikeFTPValidator()(value);
  const formatFault = value && !TimeUtils.isTimeValid(value) ? 'bikePerformance.validators.invalidFormat' : undefined;
  return Checks.bikeDistanceTimeValidator(metric ?? '')(value) ?? formatFault;
}

/** What is wrong with a step's value, as a text or a message key. An empty field is only not filled in yet. */
export function valueFault(
  value: string,
  question: Question,
  { measurementSystem }: Member,
  level: PerformanceScoreRange | null,
): string | undefined {
  if (question.type === 'swim') return swimFault(value, question, level);
  if (question.type === 'bike') return bikeFault(value, question);
  const system = measurementSystem === 'metric' ? 'metric' : 'standard';
  return Checks.runDistanceTimeValidator(question.mode, question.metric === '5k' ? '5k' : '10k', system)(value);
}
