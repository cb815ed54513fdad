import { formatDuration } from '#core/time/format-duration';

/** The minutes by which the longest session changes, and also its minimum. */
export const QUARTER_HOUR = 15;

export const PerformanceTimeUtils = {
  /** Formats seconds as the save requests need them. */
  formatTime: (seconds: number): string => formatDuration(seconds, 'HH:mm:ss'),
  decrementLongestTime: (minutes: number): number => Math.max(QUARTER_HOUR, minutes - QUARTER_HOUR),
  incrementLongestTime: (minutes: number): number => minutes + QUARTER_HOUR,
};
