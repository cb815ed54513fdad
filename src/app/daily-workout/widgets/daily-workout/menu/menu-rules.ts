import type { IconName } from '#core/icons/icon-names';
import { isTrue } from '#core/flag';
import type { Coordinates } from '#core/position/geolocation.service';
import type { FeatureToggle } from '#core/profile/feature-toggle.records';
import { today } from '#core/time/days';
import {
  canDelete,
  canMoveOrCopy,
  canPerformAssessment,
  canTakeFile,
  hasTraining,
  isAssessment,
} from '#schedule/actions/allowed-actions';
import type { ScheduledSession, TrainingDay } from '#schedule/schedule.records';
import { calendarDayOf, disciplineOf, hasFiles, isCompleted, isRace } from '#schedule/session-rules';
import type { SendWorkoutRequest, WorkoutDataAvailability, WorkoutPushVendor } from '#schedule/workout-export.records';

/** The icon of each action, in the menu's order. An action's name is also its message key below "sessionMenu". */
const ICONS = {
  moveAllSessions: 'arrows-move',
  copyAllSessions: 'copy',
  addASession: 'plus',
  restore: 'restore',
  replace: 'refresh',
  edit: 'pencil',
  move: 'arrows-move',
  copy: 'copy',
  uploadFile: 'upload',
  revert: 'arrow-back-up',
  delete: 'trash',
  unlink: 'unlink',
  performAssessment: 'stopwatch',
  downloadSession: 'download',
} satisfies Record<string, IconName>;

type MenuAction = keyof typeof ICONS;

/** An action of the menu: one from `ICONS`, or one of the two buttons below that list. */
export type MenuChoice = MenuAction | 'reviewFiles' | 'complete';

export function menuEntriesFor(
  session: ScheduledSession,
  day: Pick<TrainingDay, 'sessions'>,
  asCoach: boolean,
  availability?: WorkoutDataAvailability,
): { action: MenuAction; icon: IconName }[] {
  const discipline = disciplineOf(session);
  const offered: Record<MenuAction, boolean> = {
    moveAllSessions: asCoach && hasTraining(day),
    copyAllSessions: asCoach && hasTraining(day),
    addASession: asCoach,
    restore: asCoach,
    replace: asCoach && !isCompleted(session) && !isRace(session),
    edit: asCoach && !isCompleted(session) && !isRace(session),
    move: canMoveOrCopy(session),
    copy: canMoveOrCopy(session),
    uploadFile: canTakeFile(session),
    revert: isAssessment(session),
    delete: canDelete(session, asCoach),
    unlink: hasFiles(session),
    performAssessment: canPerformAssessment(session),
    downloadSession:
      !['strength', 'race', 'swim'].includes(discipline) && isTrue(availability?.isWorkoutDownloadAllowed),
  };
  return (Object.keys(ICONS) as MenuAction[])
    .filter((action) => offered[action])
    .map((action) => ({ action, icon: ICONS[action] }));
}

/**
 * Returns the message key for the button that completes a session. A future session has none, unless it is already
 * completed: for an acting coach west of the athlete, it may still be the day before.
 */
export function completionTitleOf(session: ScheduledSession): string | undefined {
  if (isCompleted(session) || hasFiles(session)) return 'sessionMenu.editDetails';
  return calendarDayOf(session) > today() ? undefined : 'sessionMenu.manuallyComplete';
}

export interface Platform {
  vendor: WorkoutPushVendor;
  name: string;
  toggle?: FeatureToggle;
  takesPastSessions?: boolean;
}

/** The device platforms to which a session can be sent, in the order in which the menu shows them. */
const PLATFORMS: Record<WorkoutPushVendor, Omit<Platform, 'vendor'>> = {
  WAHOO: { name: 'Wahoo', toggle: 'WAHOO-PUSH-SESSIONS' },
  GARMIN: { name: 'Garmin', takesPastSessions: true },
  ZWIFT: { name: 'Zwift', toggle: 'ZWIFT-CONNECTION' },
  COROS: { name: 'COROS', toggle: 'COROS-AUTO-PUSH' },
};

/** Returns the platforms that accept the session. The caller checks their feature toggles. */
export function platformsFor(session: ScheduledSession, availability?: WorkoutDataAvailability): Platform[] {
  if (!isTrue(availability?.isWorkoutPushAllowed)) return [];
  const isAhead = calendarDayOf(session) >= today();
  return (Object.keys(PLATFORMS) as WorkoutPushVendor[])
    .filter((vendor) => availability?.workoutPushVendors?.includes(vendor))
    .map((vendor) => ({ vendor, ...PLATFORMS[vendor] }))
    .filter(({ takesPastSessions }) => isAhead || takesPastSessions);
}

export function buildSendWorkoutRequest(
  session: ScheduledSession,
  vendorName: WorkoutPushVendor,
  position: Coordinates | null,
): SendWorkoutRequest {
  const { athleteId: memberId, location } = session;
  const { latitude = null, longitude = null } =
    location === 'CURRENT' ? (position ?? { latitude: 0, longitude: 0 }) : session;
  return { vendorName, memberId, sessionId: Number(session.sessionId), location, latitude, longitude };
}
