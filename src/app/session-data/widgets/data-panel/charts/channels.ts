import { KM_TO_MILE, SWIM_YARDS_PACE_FACTOR } from '#core/constants/units';
import { formatDuration } from '#core/time/format-duration';
import { rounded, unitNamesOf, type Units } from '../../../measures';

/**
 * A channel is a kind of value that the charts can show as a curve, such as "Power". Its name is also the message key
 * for its label.
 */
export type ChartMetric = keyof typeof CHANNEL_COLORS;
export type ChartAxisMode = 'Over Time' | 'Over Distance';

export const CHANNEL_COLORS = {
  Elevation: 'var(--chart-elevation)',
  'Heart Rate': 'var(--chart-heart-rate)',
  Pace: 'var(--chart-pace)',
  Power: 'var(--chart-power)',
  Speed: 'var(--chart-speed)',
  Cadence: 'var(--chart-cadence)',
  GAP: 'var(--chart-gap)',
  'Stroke Rate': 'var(--chart-stroke-rate)',
  Splits: 'var(--chart-splits)',
} as const;

/** Whether the curve is in minutes per mile or kilometre, with the fastest on top. A swim's pace is drawn as speed. */
export const isRoadPace = (channel: ChartMetric, { isSwim }: Units): boolean =>
  !isSwim && (channel === 'Pace' || channel === 'GAP');

function getUnit(channel: ChartMetric, units: Units): string {
  const names = unitNamesOf(units);
  const pace = names.pace.replace(' ', '');
  const all = { Elevation: names.height, 'Heart Rate': 'bpm', Power: 'w', Speed: names.speed, Cadence: '' };
  return { ...all, 'Stroke Rate': '', Pace: pace, GAP: pace, Splits: pace }[channel];
}

/** Converts minutes per kilometre to minutes per mile or kilometre; for a swim, to seconds per 100 yards or metres. */
function getPace(minutes: number, { isSwim, isStandard, poolUnits }: Units): number {
  if (isSwim) return minutes * (poolUnits === 'yds' ? SWIM_YARDS_PACE_FACTOR : 6);
  return isStandard ? minutes / KM_TO_MILE : minutes;
}

const convertSpeedToLocalizedPace = (speed: number, units: Units): number => getPace(1000 / (60 * speed), units);

const formatTime = (seconds: number): string =>
  formatDuration(Number.isFinite(seconds) ? rounded(seconds, 6) : 0, 'mm:ss');

/** Formats a value of a curve, without its unit. */
function getTooltip(channel: ChartMetric, value: number, units: Units): string {
  if (isRoadPace(channel, units)) return formatTime(value * 60);
  if (channel === 'Pace') return formatTime(getPace(1 / value, units));
  return channel === 'Splits' ? formatTime(convertSpeedToLocalizedPace(value, units)) : String(value);
}

/** Formats elapsed seconds as "1h5m" or "45m". */
const formatDate = (seconds: number): string =>
  `${seconds >= 3600 ? `${Math.floor(seconds / 3600)}h` : ''}${Math.floor(seconds / 60) % 60}m`;

export const ActivityChartUtils = {
  getUnit,
  getPace,
  convertSpeedToLocalizedPace,
  getTooltip,
  formatTooltipValue: (channel: ChartMetric, value: number, units: Units): string =>
    getTooltip(channel, value, units) + getUnit(channel, units),
  formatTooltipLabel: (position: number, mode: ChartAxisMode, units: Units): string =>
    mode === 'Over Time' ? formatDate(position) : position.toFixed(2) + unitNamesOf(units).road,
};
