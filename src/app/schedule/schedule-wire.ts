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

/**
 * Whether the device's position must be sent with a patch. This depends on the location: "home" and "current" need the
 * position, but a named place keeps its stored one. Without a location, a patch needs the position if it sets `indoor`.
 */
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

/** The flags that `sessionOf` converts to booleans, because the screens use them as such. */
const FLAGS = [
  'autoCreated',
  'isSessionAutoCreated',
  'autoCreationReviewed',
  'raceCompleted',
  'hasUnreadConversationMessages',
  'sessionHasNotification',
] as const;
const ZONE_NUMBERS = ['pace', 'actualHr', 'actualPower', 'actualGAPace'];

/**
 * Converts the numbers in a zone to strings, except `ZONE_NUMBERS`. For example, a power without a range may arrive as
 * a number, but `SessionZone` declares it as a string.
 */
const zoneOf = (zone: SessionZone): SessionZone =>
  Object.fromEntries(
    Object.entries(zone).map(([name, value]) => [
      name,
      typeof value === 'number' && !ZONE_NUMBERS.includes(name) ? String(value) : value,
    ]),
  ) as unknown as SessionZone;

/**
 * Converts a value to a number, or to undefined if it is missing. A missing value must not become 0, which has a
 * meaning of its own: it is the level of a blank session, and the score of a week whose sessions were all missed.
 */
function numberIfAny(value: unknown): number | undefined {
  const number = parseFloat(String(value));
  return Number.isNaN(number) ? undefined : number;
}

/**
 * Converts the flags, level and zones of a session, which arrive in several forms, to the types in its record. Ids keep
 * the form in which they were received.
 */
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

/** Adds a day's missing lists. A day without a schedule also gets `noData` and the date that was requested. */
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
