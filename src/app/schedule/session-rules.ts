import type { IconName } from '#core/icons/icon-names';
import { type Day, readDay } from '#core/time/days';
import type { Discipline, ScheduledSession, TrainingDay, ZoneType } from './schedule.records';

const ICONS: Record<Discipline, IconName> = {
  swim: 'swimming',
  bike: 'bike',
  run: 'run',
  strength: 'barbell',
  other: 'barbell',
  race: 'flag-2',
};

/** Converts a duration from the back end to a number of seconds; 0 if there is none. */
export const secondsOf = (total: string | number | null | undefined): number => parseInt(String(total), 10) || 0;

export const isCompleted = (session: ScheduledSession): boolean => secondsOf(session.actualTotal) > 0;

/** Whether the session has no generated prescription, for example because it was written by hand. */
export const isBlank = (session: ScheduledSession): boolean => session.sessionLevel === 0;

export const hasFiles = (session: ScheduledSession): boolean => !!session.linkedFiles?.length;

/** Returns the calendar day of a session or of a `TrainingDay`. */
export const calendarDayOf = ({ date }: { date: string }): Day => readDay(date) ?? date;

/** Returns the discipline of a session or a file. The kit's colour classes have the same names. */
export function disciplineOf({ sessionType }: { sessionType: string }): Discipline {
  const name = sessionType?.toLowerCase();
  return Object.hasOwn(ICONS, name) ? (name as Discipline) : 'other';
}

export const isRace = (item: { sessionType: string }): boolean => disciplineOf(item) === 'race';

export const disciplineIconOf = (item: { sessionType: string }): IconName => ICONS[disciplineOf(item)];

/** Returns the zones with planned time, each with its percentage of the planned duration. */
export function zoneShares(session: ScheduledSession): { zoneType: ZoneType; percent: number }[] {
  const total = secondsOf(session.plannedTotal);
  return (session.zones ?? [])
    .filter((zone) => total > 0 && secondsOf(zone.planned) > 0)
    .map(({ zoneType, planned }) => ({ zoneType, percent: (secondsOf(planned) / total) * 100 }));
}

export const isRaceSessionCompleted = (day: TrainingDay): boolean =>
  day.sessions.some((session) => isRace(session) && session.raceCompleted);
