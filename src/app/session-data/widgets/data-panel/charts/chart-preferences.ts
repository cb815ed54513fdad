import type { ChartRange } from '#library/chart/chart-types';
import { numberOf } from '../../../measures';
import type { LinkedSessionData, Trackpoint } from '../../../session-data.records';
import type { ChartAxisMode, ChartMetric } from './channels';

type Flags = Partial<Record<ChartMetric, boolean>>;

/** The member's choices for the charts of a session. */
export interface ChartPreferencesValue {
  metric: ChartAxisMode;
  /** The channels that the data file offers. */
  availableOverlays: ChartMetric[];
  /** Which channels are on. The keys are in the order of the curves. */
  flags: Flags;
  /** The channels that are on, in the order in which they were switched on. The stacked charts have the same order. */
  selectedMetrics: ChartMetric[];
  /** The visible part of the x axis. Null for the whole recording. */
  range: ChartRange | null;
  isStacked: boolean;
}

/** Whether most samples pass the test. Stops counting early, as a long recording has tens of thousands of samples. */
export function isMostly(samples: Trackpoint[], test: (sample: Trackpoint) => unknown): boolean {
  let count = 0;
  return samples.some((sample) => test(sample) && ++count > samples.length / 2);
}

export const channelsOn = (flags: Flags): ChartMetric[] =>
  (Object.keys(flags) as ChartMetric[]).filter((channel) => flags[channel]);

function withFlags(preferences: ChartPreferencesValue, flags: Flags): ChartPreferencesValue {
  const selectedMetrics = [...new Set([...preferences.selectedMetrics, ...channelsOn(flags)])];
  return { ...preferences, flags, selectedMetrics: selectedMetrics.filter((channel) => flags[channel]) };
}

export const toggled = (preferences: ChartPreferencesValue, channel: ChartMetric): ChartPreferencesValue =>
  withFlags(preferences, { ...preferences.flags, [channel]: !preferences.flags[channel] });

export const allOff = (preferences: ChartPreferencesValue): ChartPreferencesValue =>
  preferences.selectedMetrics.reduce(toggled, preferences);

/** Returns the initial preferences for a data file. Channels that were on for the previously shown file stay on. */
export function preferencesFor(
  sessionType: string,
  data: LinkedSessionData,
  former?: ChartPreferencesValue,
): ChartPreferencesValue {
  const availableOverlays = offeredChannels(sessionType, data.trackpoints);
  const flags: Flags = { ...former?.flags };
  for (const channel of availableOverlays) flags[channel] ??= false;
  const { selectedMetrics = [], isStacked = false } = former ?? {};
  return withFlags(
    { metric: 'Over Time', availableOverlays, flags, selectedMetrics, range: null, isStacked },
    { ...flags, ...defaultFlags(sessionType, data.trackpoints, availableOverlays) },
  );
}

function offeredChannels(sessionType: string, trackpoints: Trackpoint[]): ChartMetric[] {
  const has = (field: keyof Trackpoint) => isMostly(trackpoints, (sample) => numberOf(sample[field]) > 0);
  const hasElevation = () =>
    isMostly(trackpoints, (sample) => numberOf(sample.altitudeMeters) || numberOf(sample.altitudeFeet)) ||
    isMostly(trackpoints, (sample) => numberOf(sample.computedElevation));

  switch (sessionType) {
    case 'bike':
      return channelsOn({
        Elevation: hasElevation(),
        Power: true,
        'Heart Rate': true,
        Speed: has('speed'),
        Cadence: has('cadence'),
      });
    case 'run':
      return channelsOn({
        Elevation: hasElevation(),
        Pace: true,
        'Heart Rate': true,
        Speed: has('speed'),
        Cadence: has('cadence'),
        GAP: has('gaSpeed'),
        Power: has('gaPower') || has('watts'),
      });
    case 'swim':
      return channelsOn({
        Pace: true,
        'Heart Rate': true,
        Splits: true,
        'Stroke Rate': has('totalStrokes'),
      });
    default:
      return [];
  }
}

function defaultFlags(sessionType: string, samples: Trackpoint[], offered: ChartMetric[]): Flags {
  const has = (field: keyof Trackpoint) => samples.some((sample) => numberOf(sample[field]) > 0);
  const firstOf = (candidates: Flags): Flags => {
    const [channel] = channelsOn(candidates);
    return channel ? { [channel]: true } : {};
  };
  const heartRate = { 'Heart Rate': has('heartRateBpm') };

  switch (sessionType) {
    case 'bike':
      return has('watts') ? { Power: true, ...heartRate } : firstOf({ ...heartRate, Speed: has('speed') });
    case 'run':
      return {
        ...firstOf({
          GAP: offered.includes('GAP'),
          Pace: has('distanceMeters'),
          Power: has('watts') || has('gaPower'),
        }),
        ...heartRate,
      };
    case 'swim':
      return firstOf({ Pace: has('distanceMeters'), ...heartRate });
    default:
      return {};
  }
}
