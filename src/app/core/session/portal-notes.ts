import { type Id, sameId } from '../ids';
import { entryNotes, type EntryNotes, noteInEntry } from '../platform/history-entry';

/** How a coach left a page of the portal, in the page's own form. It may name athletes, so it is only for that coach. */
export interface PortalNotes {
  page: string;
  coachId?: Id;
  place: unknown;
}

const KEY = 'korvid.portal';

/** Returns how the coach left the page, if this is the way back to it or a reload. */
export function placeInPortal<Place>(page: string, coachId?: Id): Place | undefined {
  const { portal } = entryNotes();
  return portal?.page === page && sameId(portal.coachId, coachId) ? (portal.place as Place) : undefined;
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
