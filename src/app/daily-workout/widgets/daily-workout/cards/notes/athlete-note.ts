import { TextEncodeDecode } from '#core/text';
import type { ScheduledSession } from '#schedule/schedule.records';

export const noteOf = ({ myNotes }: ScheduledSession): string =>
  TextEncodeDecode.decodeAndReplaceBr(myNotes?.[1] ?? '');

export const encodedNote = (text: string): string => TextEncodeDecode.getEncodedText(text) ?? '';

/** What changes in a session's record when a note, in its encoded form, was saved. */
export const withNote = ({ myNotes }: ScheduledSession, note: string): Partial<ScheduledSession> => ({
  myNotes: [myNotes?.[0] ?? '', note],
});
