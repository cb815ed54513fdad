import { type Id, sameId } from '../ids';
import { entryNotes, type EntryNotes, noteInEntry } from '../platform/history-entry';
import { parseRecord, PORTAL_KEY } from './tab-storage';

/**
 * The state in which a coach left a page of the portal. Each page has its own form of `place`. The notes may name
 * athletes, so only the same coach gets them back.
 */
interface PortalNotes {
  page: string;
  coachId?: Id;
  place: unknown;
}

/** How many history entries can have stored notes. The pages of older entries open as on a first visit. */
const MOST_ENTRIES = 20;

/** Returns all stored notes, the latest last. The history entry of each page contains the key of its notes. */
const storedNotes = () => parseRecord<Record<string, PortalNotes>>(sessionStorage.getItem(PORTAL_KEY)) ?? {};

/**
 * Stores the notes in `sessionStorage`, which a sign-out clears. Returns only their key for the history entry, since a
 * sign-out can't clear the history.
 */
function store(notes: PortalNotes, key = String(Math.random())): EntryNotes {
  const { [key]: _, ...others } = storedNotes();
  const latest = Object.entries({ ...others, [key]: notes }).slice(-MOST_ENTRIES);
  sessionStorage.setItem(PORTAL_KEY, JSON.stringify(Object.fromEntries(latest)));
  return { portal: key };
}

/** Returns the state in which the coach left the page, if the coach has now returned to it or reloaded it. */
export function placeInPortal<Place>(page: string, coachId?: Id): Place | undefined {
  const notes = storedNotes()[entryNotes().portal ?? ''];
  return notes?.page === page && sameId(notes.coachId, coachId) ? (notes.place as Place) : undefined;
}

export const noteInPortal = (notes: PortalNotes): void => noteInEntry(store(notes, entryNotes().portal));

/**
 * Copies the latest notes, and returns the key of the copy. For "Return to Coach Dashboard", which opens the portal in
 * a new history entry.
 */
export function lastPortalNotes(): EntryNotes {
  const latest = Object.values(storedNotes()).at(-1);
  return latest ? store(latest) : {};
}
