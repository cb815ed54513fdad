import type { ScheduledSession, TrainingDay } from '../schedule.records';
import { isTrue } from '#core/flag';
import { today } from '#core/time/days';
import { calendarDayOf, disciplineOf, hasFiles, isBlank, isCompleted, isRace } from '../session-rules';

/** The actions of the day menu. The first five are message keys too. */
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

/** Stored in English, whatever language the athlete reads. */
const SYNCED_MAIN_SET = 'Created from synced session file';

const ASSESSMENT_TITLES: Partial<Record<string, string>> = {
  swim: 'css test',
  bike: 'functional threshold test',
  run: 'time trial',
};

const isAthletesOwn = (session: ScheduledSession) =>
  isTrue(session.isAthleteCreated) || session.sessionDetail?.mainSet === SYNCED_MAIN_SET;

/** A race has its day. Whatever else is done to a whole day leaves it out. */
export const canMoveOrCopy = (session: ScheduledSession): boolean => !isRace(session);

export const hasTraining = ({ sessions }: Pick<TrainingDay, 'sessions'>): boolean => sessions.some(canMoveOrCopy);

/** Of a race there is none before its day. */
export const canTakeFile = (session: ScheduledSession): boolean =>
  disciplineOf(session) !== 'strength' &&
  (!isRace(session) || isCompleted(session) || calendarDayOf(session) <= today());

const isRaceAhead = (session: ScheduledSession) => session.otherRaceId != null && calendarDayOf(session) >= today();

/** On the day page and in a session's row. */
export function canDelete(session: ScheduledSession, asCoach: boolean): boolean {
  if (isRace(session)) return isRaceAhead(session);
  return asCoach || (isAthletesOwn(session) && !isCompleted(session));
}

/** A session that was moved in from another week can go back. */
export const canRestore = (session: ScheduledSession): boolean =>
  isTrue(session.isFromDifferentWeek) && !isTrue(session.isAthleteCreated);

/** An assessment that took a planned session's place: it can be reverted to that session. */
export function isAssessment(session: ScheduledSession): boolean {
  const title = ASSESSMENT_TITLES[disciplineOf(session)];
  return !!title && isTrue(session.isAthleteCreated) && session.sessionZoneLabel.toLowerCase().includes(title);
}

/** A test takes as long as it takes. */
export const hasFixedLength = (session: ScheduledSession): boolean => isAssessment(session) && !isBlank(session);

export const canPerformAssessment = (session: ScheduledSession): boolean => disciplineOf(session) in ASSESSMENT_TITLES;

/** The sessions that the day menu lists for an action. */
export function sessionsFor(action: SessionActionType, day: TrainingDay, asCoach: boolean): ScheduledSession[] {
  // Unlike elsewhere, the athlete's own session may go here after it was completed by hand, and so may an automatic one.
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
