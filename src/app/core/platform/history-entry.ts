import type { Id } from '../ids';
import { type Day, today } from '../time/days';

/** What a page keeps in its place in the history: it outlives a reload, and a step back finds it. */
export interface EntryNotes {
  /** The day in the address, if it was the present one when the page wrote it. A link that names a day has none. */
  presentDay?: Day;
  /** Where the phone's list of a week was left. */
  weekList?: { day: Day; scrollY: number; isExpanded: boolean; toggledDays: string[] };
  /** The directory of coaches as it was left. The profiles opened from there have it too, and go on with it. */
  coachDirectory?: { filters: Record<string, string>; shown: Id[] };
  /** The key by which `core/session/portal-notes.ts` finds how a page of the coach's portal was left. */
  portal?: string;
}

export const entryNotes = (): EntryNotes => history.state ?? {};

/** What the router and others keep there stays. A navigation that replaces the entry takes its notes as `state`. */
export const noteInEntry = (notes: EntryNotes): void => history.replaceState({ ...history.state, ...notes }, '');

/** For a page that writes `day` into its address. `before` is the one that stands there. */
export const presentDayNote = (day: Day | null, before?: Day | null): EntryNotes =>
  day === before ? { presentDay: entryNotes().presentDay } : { presentDay: day === today() ? day : undefined };

/** The page was loaded, or left open, on a later day than that on which it wrote the present one into its address. */
export const isPresentDayOver = (day: Day | null): boolean =>
  !!day && entryNotes().presentDay === day && day !== today();
