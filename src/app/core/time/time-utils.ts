import { trimTrailingSpacesAndPeriod } from '../text';
import { formatDuration } from './format-duration';

/** A duration as "ss", "mm:ss" or "h:mm:ss", with or without a leading zero. */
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

  /** Whether the string is a duration. The hours have no upper limit. */
  isTimeValid(text: DurationText): boolean {
    if (!text) return false;
    const parts = text.split(':');
    if (parts.length > 3 || !(Number(parts[0]) >= 0)) return false;
    return parts.slice(-2).every(TimeUtils.isValidMinOrSec);
  },

  /** Returns the seconds of a duration: 0 for an empty string, and NaN for a string that can't be read. */
  calculateTimeInSecs(text: DurationText): number {
    const parts = (text ?? '').split(':');
    return parts.length > 3 ? NaN : parts.reduce((total, part) => total * 60 + Number(part), 0);
  },

  /** Like `calculateTimeInSecs`, but returns NaN for a number without a colon. */
  secondsFromHHMMSS: (text: DurationText): number =>
    text && !text.includes(':') ? NaN : TimeUtils.calculateTimeInSecs(text),

  /** Whether a duration is between the bounds, both included. */
  isTimeInBetween(text: DurationText, lower: string, upper: string): boolean {
    const seconds = TimeUtils.calculateTimeInSecs(text);
    return seconds >= TimeUtils.calculateTimeInSecs(lower) && seconds <= TimeUtils.calculateTimeInSecs(upper);
  },

  /** Formats seconds as "1h 2m", "2hrs" or "1m 30s". From one hour on, the result is rounded to minutes. */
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

  /** Turns "1:05:30" into "65:30". A string without hours stays as it is. */
  convertHHMMSSToMMSS: <Text extends DurationText>(text: Text): Text | string =>
    text?.split(':').length === 3 ? formatDuration(TimeUtils.calculateTimeInSecs(text), 'mm:ss') : text,

  getThresholdFromTime: trimTrailingSpacesAndPeriod,

  /**
   * Returns a choice for each range, labelled "start - end". If start and end are equal, the label is " < 01:10" for
   * the first range and " > 01:30" for the last.
   */
  getTimeRange: (ranges: readonly TimeRange[]): TimeRangeChoice[] =>
    ranges.map((range, index) => {
      const label = labelOf(range, index, ranges.length);
      return { displayName: label, translationKey: label, value: range.mid, index };
    }),
};
