import type { Id } from './schedule.records.ts';

/** The ids of the well-being metrics that an athlete records daily (`trackList`), and of the favourites among them. */
export interface MetricSelection {
  trackList: Id[];
  displayList: Id[];
}

export interface TrackableMetric {
  metricId: Id;
  metricsName: string;
  tracked: boolean;
  /** Whether the metric is one of the favourites. */
  displayed: boolean;
}

export interface DailyMetric extends Pick<TrackableMetric, 'metricId' | 'metricsName'> {
  /** The names of the options. */
  values: string[];
  /** The value recorded for the day. */
  selectedValue?: string | null;
  metricOptions: MetricOption[];
  editable: boolean;
}

export interface MetricOption {
  optionKey: string;
  optionValue: string;
}

/** A tracked metric in the form that the screens use. */
export interface DisplayedMetric extends DailyMetric {
  isSelected: true;
  /** The recorded value, or an empty string. */
  model: string;
}

/** The metrics that can be tracked, by the source of their values. */
export interface ConnectedMetrics {
  Manual: TrackableMetric[];
  /** Only present while Garmin Health is connected. */
  'Garmin Health'?: TrackableMetric[];
}

/** The value of each metric, by the metric's id: the key of the chosen option, or what was entered. */
export type MetricValues = Record<string, string | number>;
