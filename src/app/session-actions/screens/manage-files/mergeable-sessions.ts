import { readDay } from '#core/time/days';
import type { ScheduledSession, TrainingDay, UnlinkedFile } from '#schedule/schedule.records';
import { calendarDayOf, hasFiles } from '#schedule/session-rules';

/** Returns the sessions with which the file can be merged: those of its day and discipline that have a file already. */
export function mergeableSessions(file: UnlinkedFile, day: TrainingDay): ScheduledSession[] {
  return day.sessions.filter(
    (session) =>
      hasFiles(session) &&
      session.sessionType === file.sessionType &&
      calendarDayOf(session) === readDay(file.dateTime),
  );
}
