import type { Id } from '../ids';
import { type Day, today } from '../time/days';

/** What a page stores in its history entry. It survives a reload, and is there again after a step back. */
export interface EntryNotes {
  /** The day in the address, if it was the current day when the page wrote it. Not set if the day comes from a link. */
  presentDay?: Day;
  /**
   * The state in which the member left the week's list on a phone: the selected day, the scroll position and which days
   * were expanded.
   */
  weekList?: { day: Day; scrollY: number; isExpanded: boolean; toggledDays: string[] };
  /**
   * The state of the directory of coaches when the member left it. A coach's profile that is opened from there copies
   * this, so that the link back to the directory can restore it.
   */
  coachDirectory?: { filters: Record<string, string>; shown: Id[] };
  /** The key under which `core/session/portal-notes.ts` has stored the state of a page of the coach's portal. */
  portal?: string;
}

export const entryNotes = (): EntryNotes => history.state ?? {};

/**
 * Adds notes to the present history entry, and keeps what the router and others have stored there. If a navigation is
 * about to replace the entry, pass the notes as its `state` instead.
 */
export const noteInEntry = (notes: EntryNotes): void => history.replaceState({ ...history.state, ...notes }, '');

/** Returns the `presentDay` for a page that writes `day` into its address. `before` is the day that is there now. */
export const presentDayNote = (day: Day | null, before?: Day | null): EntryNotes =>
  day === before ? { presentDay: entryNotes().presentDay } : { presentDay: day === today() ? day : undefined };

/** Whether the day in the address was the current day when the page wrote it, but no longer is, as after midnight. */
export const isPresentDayOver = (day: Day | null): boolean =>
  !!day && entryNotes().presentDay === day && day !== today();
