import { formatDuration } from '#core/time/format-duration';

/** What the longest session changes by, and the least that it can be, in minutes. */
export const QUARTER_HOUR = 15;

export const PerformanceTimeUtils = {
  /** Seconds, as the saves carry them. */
  formatTime: (seconds: number): string => formatDuration(seconds, 'HH:mm:ss'),
  decrementLongestTime: (minutes: number): number => Math.max(QUARTER_HOUR, minutes - QUARTER_HOUR),
  incrementLongestTime: (minutes: number): number => minutes + QUARTER_HOUR,
};
