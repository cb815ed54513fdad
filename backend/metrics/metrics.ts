import type { Day } from '#core/time/days';
import type { ConnectedMetrics, DailyMetric } from '#schedule/metrics.records';
import { type Athlete, athleteOf } from '../account/members.ts';
import { refuse } from '../kit/answers.ts';
import type { Fields } from '../kit/fields.ts';
import type { Store, Table } from '../kit/store.ts';
import { type Metric, METRICS } from './catalogue.ts';

const LONGEST_VALUE = 100;

interface Selection {
  athleteId: number;
  trackList: number[];
  displayList: number[];
}

/** The values for one day, by metric id. Values that a watch has measured can't be changed. */
interface Readings {
  athleteId: number;
  day: Day;
  entered: Record<number, string>;
  measured: Record<number, string>;
}

export const selections: Table<Selection> = { name: 'metricSelections', id: ({ athleteId }) => athleteId };

export const readings: Table<Readings> = {
  name: 'metricReadings',
  id: ({ athleteId, day }) => `${athleteId}/${day}`,
  owner: ({ athleteId }) => athleteId,
  order: ({ day }) => day,
};

export const selectionOf = (store: Store, athleteId: number): Selection =>
  store.get(selections, athleteId) ?? { athleteId, trackList: [], displayList: [] };

const readingsOf = (store: Store, athleteId: number, day: Day): Readings =>
  store.get(readings, `${athleteId}/${day}`) ?? { athleteId, day, entered: {}, measured: {} };

const metricOf = (id: unknown): Metric =>
  METRICS.find((metric) => metric.id === Number(id)) ?? refuse('This metric does not exist.');

const optionsOf = ({ options = [] }: Metric) =>
  options.map((optionValue, index) => ({ optionKey: String(index + 1), optionValue }));

const allowsHealthData = ({ profile }: Athlete): boolean => profile.allowHealthData === 1;

/**
 * Omits the values that a watch has measured, unless the athlete allows the use of health data. The omitted values stay
 * stored, but the athlete can enter others.
 */
export const usableOf = (athlete: Athlete, stored: Readings): Readings =>
  allowsHealthData(athlete) ? stored : { ...stored, measured: {} };

export const sharesHealthData = (athlete: Athlete): boolean =>
  allowsHealthData(athlete) &&
  athlete.connections.some(({ devices }) => devices.some(({ permissions }) => permissions.includes('HEALTH_EXPORT')));

function idsIn(fields: Fields, name: string): number[] {
  const list = fields[name] ?? [];
  return Array.isArray(list) ? [...new Set(list.map((id) => metricOf(id).id))] : refuse(`"${name}" must be a list.`);
}

/** Saves which metrics are tracked and which are favourites. Only a tracked metric can be a favourite. */
export function saveSelection(store: Store, athleteId: number, fields: Fields): Selection {
  const trackList = idsIn(fields, 'trackList');
  const displayList = idsIn(fields, 'displayList').filter((id) => trackList.includes(id));
  return store.put(selections, { athleteId, trackList, displayList });
}

export function connectedMetrics(store: Store, athleteId: number): ConnectedMetrics {
  const { trackList, displayList } = selectionOf(store, athleteId);
  const trackable = ({ id, name }: Metric) => ({
    metricId: id,
    metricsName: name,
    tracked: trackList.includes(id),
    displayed: displayList.includes(id),
  });
  return {
    Manual: METRICS.map(trackable),
    ...(sharesHealthData(athleteOf(store, athleteId)) && {
      'Garmin Health': METRICS.filter(({ isMeasured }) => isMeasured).map(trackable),
    }),
  };
}

export function metricsOfDay(store: Store, athleteId: number, day: Day): DailyMetric[] {
  const { entered, measured } = usableOf(athleteOf(store, athleteId), readingsOf(store, athleteId, day));
  return METRICS.map((metric) => ({
    metricId: metric.id,
    metricsName: metric.name,
    values: metric.options ?? [],
    metricOptions: optionsOf(metric),
    selectedValue: measured[metric.id] ?? entered[metric.id] ?? null,
    editable: !(metric.id in measured),
  }));
}

/** Saves values for a day. An empty string removes a value, and metrics that aren't sent keep theirs. */
export function saveValues(store: Store, athleteId: number, day: Day, values: Fields): void {
  const stored = readingsOf(store, athleteId, day);
  const { measured } = usableOf(athleteOf(store, athleteId), stored);
  const entered = { ...stored.entered };
  for (const [id, sent] of Object.entries(values)) {
    const metric = metricOf(id);
    if (metric.id in measured) refuse(`${metric.name} was measured by your device and cannot be changed.`);
    entered[metric.id] = valueFor(metric, sent ?? '');
  }
  store.put(readings, { ...stored, entered: Object.fromEntries(Object.entries(entered).filter(([, value]) => value)) });
}

function valueFor(metric: Metric, sent: unknown): string {
  const value = String(sent).trim();
  const fits = metric.options
    ? optionsOf(metric).some(({ optionKey }) => optionKey === value)
    : typeof sent !== 'object' && value.length <= LONGEST_VALUE;
  return fits || value === '' ? value : refuse(`This is not a possible value for ${metric.name}.`);
}
