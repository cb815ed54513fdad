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

/** The main set that identifies a session created from a synced file. It is stored in English for every member. */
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

/** Whether the race can be deleted: also after its day, unless somebody has completed it. */
const canDeleteRace = (session: ScheduledSession) =>
  session.otherRaceId != null &&
  (calendarDayOf(session) >= today() || !(isTrue(session.raceCompleted) || isCompleted(session) || hasFiles(session)));

/** Whether the session's own menu offers to delete it. The day menu uses `sessionsFor` instead. */
export function canDelete(session: ScheduledSession, asCoach: boolean): boolean {
  if (isRace(session)) return canDeleteRace(session);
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

/** Whether the session is a generated assessment, whose duration can't be edited. */
export const hasFixedLength = (session: ScheduledSession): boolean => isAssessment(session) && !isBlank(session);

export const canPerformAssessment = (session: ScheduledSession): boolean => disciplineOf(session) in ASSESSMENT_TITLES;

/** Returns the sessions that the day menu lists for an action. */
export function sessionsFor(action: SessionActionType, day: TrainingDay, asCoach: boolean): ScheduledSession[] {
  // Unlike `canDelete`, this includes completed sessions that the athlete has added, unless they have data files.
  const isAthletesToDelete = (session: ScheduledSession) =>
    (isTrue(session.isAthleteCreated) || !!session.autoCreated) && !hasFiles(session);
  const applies: Record<SessionActionType, (session: ScheduledSession) => boolean> = {
    move: (session) => canMoveOrCopy(session) && !isCompleted(session),
    copy: canMoveOrCopy,
    delete: (session) => (isRace(session) ? canDeleteRace(session) : asCoach || isAthletesToDelete(session)),
    unlink: hasFiles,
    restore: () => false,
    manage_files: () => false,
    coach_replace: (session) => asCoach && !isRace(session) && !isCompleted(session),
  };
  return day.sessions.filter(applies[action]);
}
