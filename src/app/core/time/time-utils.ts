import { trimTrailingSpacesAndPeriod } from '../text';
import { formatDuration } from './format-duration';

/** "ss", "mm:ss" or "h:mm:ss"; a leading zero does not matter. */
type DurationText = string | null | undefined;

export interface TimeRange {
  start: string;
  end: string;
  mid: string;
}

export interface TimeRangeChoice {
  displayName: string;
  translationKey: string;
  value: string;
  index: number;
}

function labelOf({ start, end }: TimeRange, index: number, count: number): string {
  if (start !== end) return `${start} - ${end}`;
  if (index === 0) return ` < ${start}`;
  return index === count - 1 ? ` > ${start}` : start;
}

export const TimeUtils = {
  isValidMinOrSec: (value: string | number): boolean => Number(value) >= 0 && Number(value) < 60,

  /** The hours have no upper bound. */
  isTimeValid(text: DurationText): boolean {
    if (!text) return false;
    const parts = text.split(':');
    if (parts.length > 3 || !(Number(parts[0]) >= 0)) return false;
    return parts.slice(-2).every(TimeUtils.isValidMinOrSec);
  },

  /** 0 for no text, not-a-number for one that is no duration. */
  calculateTimeInSecs(text: DurationText): number {
    const parts = (text ?? '').split(':');
    return parts.length > 3 ? NaN : parts.reduce((total, part) => total * 60 + Number(part), 0);
  },

  /** As `calculateTimeInSecs`, but a bare number is no duration. */
  secondsFromHHMMSS: (text: DurationText): number =>
    text && !text.includes(':') ? NaN : TimeUtils.calculateTimeInSecs(text),

  /** Both bounds are included. */
  isTimeInBetween(text: DurationText, lower: string, upper: string): boolean {
    const seconds = TimeUtils.calculateTimeInSecs(text);
    return seconds >= TimeUtils.calculateTimeInSecs(lower) && seconds <= TimeUtils.calculateTimeInSecs(upper);
  },

  /** "1h 2m", "2hrs", "1m 30s". From one hour on, the seconds are rounded into the minutes. */
  convertToHHMMmob(duration: number | null | undefined, minuteSuffix = 'm'): string {
    const exact = Math.round(duration ?? 0);
    const total = exact >= 3600 ? Math.round(exact / 60) * 60 : exact;
    const [hours, minutes, seconds] = [Math.floor(total / 3600), Math.floor(total / 60) % 60, total % 60];
    const fullHours = hours > 1 ? 'hrs' : 'hr';
    const parts: [number, string][] = [
      [hours, minutes ? 'h' : fullHours],
      [minutes, minuteSuffix],
      [seconds, 's'],
    ];
    return parts
      .filter(([amount]) => amount > 0)
      .map(([amount, suffix]) => amount + suffix)
      .join(' ');
  },

  /** 1:05:30 gives 65:30. A text without hours stays as it is. */
  convertHHMMSSToMMSS: <Text extends DurationText>(text: Text): Text | string =>
    text?.split(':').length === 3 ? formatDuration(TimeUtils.calculateTimeInSecs(text), 'mm:ss') : text,

  getThresholdFromTime: trimTrailingSpacesAndPeriod,

  /** A range that starts where it ends is open: below the first, above the last. */
  getTimeRange: (ranges: readonly TimeRange[]): TimeRangeChoice[] =>
    ranges.map((range, index) => {
      const label = labelOf(range, index, ranges.length);
      return { displayName: label, translationKey: label, value: range.mid, index };
    }),
};
