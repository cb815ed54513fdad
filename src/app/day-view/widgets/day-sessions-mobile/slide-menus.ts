import type { IconName } from '#core/icons/icon-names';
import { canDelete, canMoveOrCopy, canRestore, canTakeFile } from '#schedule/actions/allowed-actions';
import type { ScheduledSession } from '#schedule/schedule.records';
import { hasFiles, isCompleted } from '#schedule/session-rules';

export interface DaySessionAction {
  actionItem: 'move' | 'copy' | 'restore' | 'upload' | 'unlink' | 'delete';
  data: ScheduledSession;
}

/** The side of the row on which a menu appears. */
export type SlideMenu = 'left' | 'right';

interface MenuButton {
  /** The name of the action, which is also the message key for the button's caption. */
  actionItem: DaySessionAction['actionItem'];
  icon: IconName;
}

export function menusOf(session: ScheduledSession, asCoach: boolean): Record<SlideMenu, MenuButton[]> {
  const offer = (actionItem: MenuButton['actionItem'], icon: IconName, isOffered = true) =>
    isOffered ? [{ actionItem, icon }] : [];
  const isPlanned = !isCompleted(session);
  return {
    left: offer('delete', 'x', canDelete(session, asCoach)),
    right: [
      ...offer('move', 'arrows-move', isPlanned && canMoveOrCopy(session)),
      ...offer('copy', 'copy', canMoveOrCopy(session)),
      ...offer('restore', 'restore', canRestore(session)),
      ...offer('upload', 'upload', isPlanned && canTakeFile(session)),
      ...offer('unlink', 'unlink', hasFiles(session)),
    ],
  };
}
