import { TextEncodeDecode } from '#core/text';
import type { ScheduledSession } from '#schedule/schedule.records';

export const noteOf = ({ myNotes }: ScheduledSession): string =>
  TextEncodeDecode.decodeAndReplaceBr(myNotes?.[1] ?? '');

export const encodedNote = (text: string): string => TextEncodeDecode.getEncodedText(text) ?? '';

/** Returns the fields of a session's record that a saved note changes. `note` is the result of `encodedNote`. */
export const withNote = ({ myNotes }: ScheduledSession, note: string): Partial<ScheduledSession> => ({
  myNotes: [myNotes?.[0] ?? '', note],
});
