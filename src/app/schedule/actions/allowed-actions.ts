import type { ScheduledSession, TrainingDay } from '../schedule.records';
import { isTrue } from '#core/flag';
import { today } from '#core/time/days';
import { calendarDayOf, disciplineOf, hasFiles, isBlank, isCompleted, isRace } from '../session-rules';

/** The actions of the day menu, except adding a session and uploading a file. */
export type SessionActionType = (typeof SessionActionType)[keyof typeof SessionActionType];
export const SessionActionType = {
  MOVE: 'move',
  COPY: 'copy',
  DELETE: 'delete',
  UNLINK: 'unlink',
  RESTORE: 'restore',
  MANAGE_FILES: 'manage_files',
  COACH_REPLACE: 'coach_replace',
} as const;

/**
 * The text by which a session that was created from a synced file is recognised. It is the session's main set, which is
 * stored in English, whatever the member's language.
 */
const SYNCED_MAIN_SET = 'Created from synced session file';

const ASSESSMENT_TITLES: Partial<Record<string, string>> = {
  swim: 'css test',
  bike: 'functional threshold test',
  run: 'time trial',
};

const isAthletesOwn = (session: ScheduledSession) =>
  isTrue(session.isAthleteCreated) || session.sessionDetail?.mainSet === SYNCED_MAIN_SET;

/** Whether the session can be moved or copied. A race can't, and is skipped when a whole day is moved or copied. */
export const canMoveOrCopy = (session: ScheduledSession): boolean => !isRace(session);

export const hasTraining = ({ sessions }: Pick<TrainingDay, 'sessions'>): boolean => sessions.some(canMoveOrCopy);

/** Whether a data file can be uploaded for the session. Strength has no files, and a race has none before its day. */
export const canTakeFile = (session: ScheduledSession): boolean =>
  disciplineOf(session) !== 'strength' &&
  (!isRace(session) || isCompleted(session) || calendarDayOf(session) <= today());

const isRaceAhead = (session: ScheduledSession) => session.otherRaceId != null && calendarDayOf(session) >= today();

/** Whether the session can be deleted on the day's page or in its own row. The day menu uses `sessionsFor` instead. */
export function canDelete(session: ScheduledSession, asCoach: boolean): boolean {
  if (isRace(session)) return isRaceAhead(session);
  return asCoach || (isAthletesOwn(session) && !isCompleted(session));
}

/** Whether the session was moved here from another week, and can be moved back to it. */
export const canRestore = (session: ScheduledSession): boolean =>
  isTrue(session.isFromDifferentWeek) && !isTrue(session.isAthleteCreated);

/** Whether the session is an assessment that has replaced a planned session, and can be reverted to it. */
export function isAssessment(session: ScheduledSession): boolean {
  const title = ASSESSMENT_TITLES[disciplineOf(session)];
  return !!title && isTrue(session.isAthleteCreated) && session.sessionZoneLabel.toLowerCase().includes(title);
}

/** Whether the session's duration can't be edited, because it is an assessment. */
export const hasFixedLength = (session: ScheduledSession): boolean => isAssessment(session) && !isBlank(session);

export const canPerformAssessment = (session: ScheduledSession): boolean => disciplineOf(session) in ASSESSMENT_TITLES;

/** Returns the sessions that the day menu lists for an action. */
export function sessionsFor(action: SessionActionType, day: TrainingDay, asCoach: boolean): ScheduledSession[] {
  // Unlike `canDelete`, this includes sessions that were created automatically from a file, and the athlete's own
  // sessions that were completed by hand.
  const isAthletesToDelete = (session: ScheduledSession) =>
    (isTrue(session.isAthleteCreated) || !!session.autoCreated) && !hasFiles(session);
  const applies: Record<SessionActionType, (session: ScheduledSession) => boolean> = {
    move: (session) => canMoveOrCopy(session) && !isCompleted(session),
    copy: canMoveOrCopy,
    delete: (session) => (isRace(session) ? isRaceAhead(session) : asCoach || isAthletesToDelete(session)),
    unlink: hasFiles,
    restore: () => false,
    manage_files: () => false,
    coach_replace: (session) => asCoach && !isRace(session) && !isCompleted(session),
  };
  return day.sessions.filter(applies[action]);
}
