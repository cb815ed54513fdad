import type {
  CoachNotification,
  CoachNotificationCategory,
  CoachNotificationFilter,
  NotificationDisplayOrder,
} from '#coaching/coach-notification.records';
import { type Id, sameId } from '../ids';
import { entryNotes, type EntryNotes, noteInEntry } from '../platform/history-entry';

/** What the coach's portal restores on the way back. It may name athletes, so it is only for the coach with this id. */
export interface PortalNotes {
  coachId?: Id;
  athletes?: { searchText?: string; pageNumber: number | null; scrollY: number };
  inbox?: {
    activeTab: CoachNotificationCategory | 'ALL';
    filterByValue: CoachNotificationFilter;
    sortByValue: NotificationDisplayOrder;
    sortingChanged: boolean;
    searchText: string;
    conversationFilter: boolean;
    pageNo: number;
    /** The keys of the rows on each page before this one. */
    turned: string[][];
    rows: CoachNotification[];
    firstInView: number;
  };
}

const KEY = 'korvid.portal';

export function portalNotes(coachId?: Id): PortalNotes {
  const { portal } = entryNotes();
  return portal && sameId(portal.coachId, coachId) ? portal : {};
}

/**
 * Keeps the notes in the history entry, and in `sessionStorage` as well: "Return to Coach Dashboard" adds a new entry,
 * which gets them from `lastPortalNotes`.
 */
export function noteInPortal(portal: PortalNotes): void {
  noteInEntry({ portal });
  sessionStorage.setItem(KEY, JSON.stringify({ portal }));
}

export const lastPortalNotes = (): EntryNotes => JSON.parse(sessionStorage.getItem(KEY) ?? '{}') as EntryNotes;
