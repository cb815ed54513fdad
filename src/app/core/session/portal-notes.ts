import { type Id, sameId } from '../ids';
import { entryNotes, type EntryNotes, noteInEntry } from '../platform/history-entry';
import { parseRecord, PORTAL_KEY } from './tab-storage';

/** How a coach left a page of the portal, in the page's own form. It may name athletes, so it is only for that coach. */
interface PortalNotes {
  page: string;
  coachId?: Id;
  place: unknown;
}

/** How many history entries have their notes stored. Older entries open like a new visit. */
const MOST_ENTRIES = 20;

/** Returns the notes by the key in their history entry, the latest last. */
const storedNotes = () => parseRecord<Record<string, PortalNotes>>(sessionStorage.getItem(PORTAL_KEY)) ?? {};

/**
 * Stores the notes in `sessionStorage`, which a sign-out clears. Returns their key for the history entry, which no
 * sign-out can clear.
 */
function store(notes: PortalNotes, key = String(Math.random())): EntryNotes {
  const { [key]: _, ...others } = storedNotes();
  const latest = Object.entries({ ...others, [key]: notes }).slice(-MOST_ENTRIES);
  sessionStorage.setItem(PORTAL_KEY, JSON.stringify(Object.fromEntries(latest)));
  return { portal: key };
}

/** Returns how the coach left the page, if this is the way back to it or a reload. */
export function placeInPortal<Place>(page: string, coachId?: Id): Place | undefined {
  const notes = storedNotes()[entryNotes().portal ?? ''];
  return notes?.page === page && sameId(notes.coachId, coachId) ? (notes.place as Place) : undefined;
}

export const noteInPortal = (notes: PortalNotes): void => noteInEntry(store(notes, entryNotes().portal));

/** For "Return to Coach Dashboard", which adds a history entry: copies the latest notes to a key of its own. */
export function lastPortalNotes(): EntryNotes {
  const latest = Object.values(storedNotes()).at(-1);
  return latest ? store(latest) : {};
}
