import { formatDuration } from '#core/time/format-duration';

/** The minutes by which the buttons change the duration of the longest session. Also its minimum duration. */
export const QUARTER_HOUR = 15;

export const PerformanceTimeUtils = {
  /** Formats seconds as "hh:mm:ss", for the requests that save the answers. */
  formatTime: (seconds: number): string => formatDuration(seconds, 'HH:mm:ss'),
  decrementLongestTime: (minutes: number): number => Math.max(QUARTER_HOUR, minutes - QUARTER_HOUR),
  incrementLongestTime: (minutes: number): number => minutes + QUARTER_HOUR,
};
