import type { TimeRange } from '#core/time/time-utils';

export const SwimLongSessionRanges: TimeRange[] = [
  { start: '00:30:00', end: '00:30:00', mid: '00:30:00' },
  { start: '00:30:00', end: '00:59:59', mid: '00:45:00' },
  { start: '01:00:00', end: '01:59:59', mid: '01:30:00' },
  { start: '02:00:00', end: '03:00:00', mid: '02:30:00' },
  { start: '03:00:00', end: '03:00:00', mid: '03:00:00' },
];

export const BikeLongSessionRanges: TimeRange[] = [
  { start: '00:30:00', end: '00:30:00', mid: '00:30:00' },
  { start: '00:30:00', end: '01:59:59', mid: '01:15:00' },
  { start: '02:00:00', end: '02:59:59', mid: '02:30:00' },
  { start: '03:00:00', end: '04:00:00', mid: '03:30:00' },
  { start: '04:00:00', end: '04:00:00', mid: '04:00:00' },
];

export const RunLongSessionRanges = SwimLongSessionRanges;
