import type { IconName } from '#core/icons/icon-names';
import { type SessionActionType, sessionsFor } from '#schedule/actions/allowed-actions';
import type { TrainingDay } from '#schedule/schedule.records';

export interface MenuEntry {
  action: SessionActionType | 'add' | 'upload';
  text: string;
  icon: IconName;
  /** Whether the entry opens a dialog instead of a panel in the menu. */
  opensDialog?: true;
}

const ENTRIES: MenuEntry[] = [
  { action: 'move', text: 'weeklyMenu.moveSession', icon: 'arrows-move' },
  { action: 'copy', text: 'weeklyMenu.copySession', icon: 'copy' },
  { action: 'delete', text: 'weeklyMenu.deleteSession', icon: 'trash' },
  { action: 'add', text: 'weeklyMenu.addSession', icon: 'plus', opensDialog: true },
  { action: 'restore', text: 'weeklyMenu.restoreSessions', icon: 'restore' },
  { action: 'upload', text: 'weeklyMenu.uploadDataFile', icon: 'upload', opensDialog: true },
  { action: 'unlink', text: 'weeklyMenu.unlinkDataFile', icon: 'unlink' },
  { action: 'manage_files', text: 'weeklyMenu.reviewUnlinkedFiles', icon: 'link', opensDialog: true },
  { action: 'coach_replace', text: 'weeklyMenu.replaceSession', icon: 'refresh' },
];

export function entriesFor(day: TrainingDay, asCoach: boolean): MenuEntry[] {
  return ENTRIES.filter(({ action }) => {
    if (action === 'add' || action === 'restore' || action === 'upload') return true;
    return (action === 'manage_files' ? day.unlinkedFiles : sessionsFor(action, day, asCoach)).length > 0;
  });
}
