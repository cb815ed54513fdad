import type { Id } from './schedule.records.ts';

/** The daily well-being metrics that an athlete records, and the favourites among them. */
export interface MetricSelection {
  trackList: Id[];
  displayList: Id[];
}

export interface TrackableMetric {
  metricId: Id;
  metricsName: string;
  tracked: boolean;
  /** Among the favourites. */
  displayed: boolean;
}

export interface DailyMetric extends Pick<TrackableMetric, 'metricId' | 'metricsName'> {
  /** The texts of the options. */
  values: string[];
  /** What was recorded for the day. */
  selectedValue?: string | null;
  metricOptions: MetricOption[];
  editable: boolean;
}

export interface MetricOption {
  optionKey: string;
  optionValue: string;
}

/** A tracked metric as the screens take it. */
export interface DisplayedMetric extends DailyMetric {
  isSelected: true;
  /** The recorded value, or the empty text. */
  model: string;
}

/** What can be tracked, by source. */
export interface ConnectedMetrics {
  Manual: TrackableMetric[];
  /** Only while that source is connected. */
  'Garmin Health'?: TrackableMetric[];
}

/** From metric id to the chosen option's key or the entered value. */
export type MetricValues = Record<string, string | number>;
