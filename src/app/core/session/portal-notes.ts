import type {
  CoachNotification,
  CoachNotificationCategory,
  CoachNotificationFilter,
  NotificationDisplayOrder,
} from '#coaching/coach-notification.records';
import { type Id, sameId } from '../ids';
import { entryNotes, type EntryNotes, noteInEntry } from '../platform/history-entry';

/** They may name athletes, and so are for this coach alone. */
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
    /** What stood on each page that was turned to get there. */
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

/** Kept apart too, since "Return to Coach Dashboard" makes an entry of its own, which takes `lastPortalNotes`. */
export function noteInPortal(portal: PortalNotes): void {
  noteInEntry({ portal });
  sessionStorage.setItem(KEY, JSON.stringify({ portal }));
}

export const lastPortalNotes = (): EntryNotes => JSON.parse(sessionStorage.getItem(KEY) ?? '{}') as EntryNotes;
