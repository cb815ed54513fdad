import type { Id } from '../ids';
import { type Day, today } from '../time/days';

/** What a page stores in its history entry. It survives a reload, and is there again after a step back. */
export interface EntryNotes {
  /** The day in the address, if it was the current day when the page wrote it. Not set if a link has named the day. */
  presentDay?: Day;
  /** How the phone's list of a week was left. */
  weekList?: { day: Day; scrollY: number; isExpanded: boolean; toggledDays: string[] };
  /** How the directory of coaches was left. The profiles that are opened from it copy this for the way back. */
  coachDirectory?: { filters: Record<string, string>; shown: Id[] };
  /** The key by which `core/session/portal-notes.ts` finds how a page of the coach's portal was left. */
  portal?: string;
}

export const entryNotes = (): EntryNotes => history.state ?? {};

/**
 * Adds notes to the present history entry, and keeps the state of the router and others. If a navigation is about to
 * replace the entry, pass the notes as its `state` instead.
 */
export const noteInEntry = (notes: EntryNotes): void => history.replaceState({ ...history.state, ...notes }, '');

/** Returns the note for a page that writes `day` into its address. `before` is the day in the present address. */
export const presentDayNote = (day: Day | null, before?: Day | null): EntryNotes =>
  day === before ? { presentDay: entryNotes().presentDay } : { presentDay: day === today() ? day : undefined };

/** Whether the address has a day that was the current one when the page wrote it, but no longer is. */
export const isPresentDayOver = (day: Day | null): boolean =>
  !!day && entryNotes().presentDay === day && day !== today();
