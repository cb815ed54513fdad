import { TextEncodeDecode } from '#core/text';
import type { ScheduledSession } from '#schedule/schedule.records';

export const noteOf = ({ myNotes }: ScheduledSession): string =>
  TextEncodeDecode.decodeAndReplaceBr(myNotes?.[1] ?? '');

export const encodedNote = (text: string): string => TextEncodeDecode.getEncodedText(text) ?? '';

/** Returns what changes in a session's record when a note is saved. `note` is in its encoded form. */
export const withNote = ({ myNotes }: ScheduledSession, note: string): Partial<ScheduledSession> => ({
  myNotes: [myNotes?.[0] ?? '', note],
});
