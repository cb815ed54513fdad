import { isTrue } from '#core/flag';
import { sameId } from '#core/ids';
import type { Coordinates } from '#core/position/geolocation.service';
import { type Day, readDay, writeDay } from '#core/time/days';
import type { DailyMetric, DisplayedMetric, MetricSelection } from './metrics.records';
import type { FileUploadMetadata, ScheduleScope, SessionPatch } from './schedule-request.records';
import type { Id, ScheduledSession, SessionZone, TrainingDay, WeekWorkload } from './schedule.records';

export function monthFirst(date: string): string {
  const day = readDay(date);
  return day ? writeDay(day, 'MM/DD/YYYY') : date;
}

export const scopedIds = (id: Id | undefined, scope: ScheduleScope) => ({
  fromSessionId: scope === 'session' ? id : '',
  phaseId: scope === 'day' ? (id ?? '') : '',
});

export const coordinatesOrNull = (position?: Coordinates | null) => ({
  latitude: position?.latitude ?? null,
  longitude: position?.longitude ?? null,
});

/** A named place keeps its stored position: where the device happens to be says nothing about it. */
export function asksForDevicePosition({ indoor, location }: SessionPatch): boolean {
  return location === undefined ? indoor !== undefined : /^(home|current)$/i.test(location);
}

export function forSession(
  sessionType: string | null,
  sessionId: number | null,
  approved: boolean,
): FileUploadMetadata['body'] {
  return { userType: 'athelete', sessionId, sessionType, ...(approved && { isApproved: true }) };
}

/** Truth values that the screens test as they are. */
const FLAGS = [
  'autoCreated',
  'isSessionAutoCreated',
  'autoCreationReviewed',
  'raceCompleted',
  'hasUnreadConversationMessages',
  'sessionHasNotification',
] as const;
const ZONE_NUMBERS = ['pace', 'actualHr', 'actualPower', 'actualGAPace'];

/** The texts of a zone, such as a single power, may arrive as numbers. */
const zoneOf = (zone: SessionZone): SessionZone =>
  Object.fromEntries(
    Object.entries(zone).map(([name, value]) => [
      name,
      typeof value === 'number' && !ZONE_NUMBERS.includes(name) ? String(value) : value,
    ]),
  ) as unknown as SessionZone;

/** Keeps a missing number apart from 0, which is the level of a blank session and the score of a missed week. */
function numberIfAny(value: unknown): number | undefined {
  const number = parseFloat(String(value));
  return Number.isNaN(number) ? undefined : number;
}

/** Gives what travels in several forms the one that its record names. Ids stay as they came. */
export function sessionOf(session: ScheduledSession): ScheduledSession {
  const flags = FLAGS.filter((name) => session[name] != null).map((name) => [name, isTrue(session[name])]);
  return {
    ...session,
    ...Object.fromEntries(flags),
    sessionLevel: numberIfAny(session.sessionLevel),
    zones: (session.zones ?? []).map(zoneOf),
  };
}

export const workloadOf = (week: WeekWorkload): WeekWorkload => ({
  ...week,
  achievements: numberIfAny(week.achievements),
});

/** Gives a day its lists and, when the back end has no schedule for it, the date that was asked for. */
export function completeDay(day: Partial<TrainingDay> | null | undefined, requested?: Day): TrainingDay {
  const whole = { ...day, sessions: (day?.sessions ?? []).map(sessionOf), unlinkedFiles: day?.unlinkedFiles ?? [] };
  return day?.date ? { ...whole, date: day.date } : { ...whole, date: monthFirst(requested ?? ''), noData: true };
}

export function trackedMetrics(metrics: DailyMetric[], { trackList }: MetricSelection): DisplayedMetric[] {
  return metrics
    .filter(({ metricId }) => trackList.some((tracked) => sameId(tracked, metricId)))
    .map((metric) => ({
      ...metric,
      editable: isTrue(metric.editable),
      isSelected: true,
      values: (metric.values ?? []).map((text) => text.replaceAll('"', '')),
      model: String(metric.selectedValue ?? ''),
    }));
}
