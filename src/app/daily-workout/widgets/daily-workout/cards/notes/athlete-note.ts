import { TextEncodeDecode } from '#core/text';
import type { ScheduledSession } from '#schedule/schedule.records';

export const noteOf = ({ myNotes }: ScheduledSession): string =>
  TextEncodeDecode.decodeAndReplaceBr(myNotes?.[1] ?? '');

export const encodedNote = (text: string): string => TextEncodeDecode.getEncodedText(text) ?? '';

/** So that the note is still there when the member comes back to the session while its day stays loaded. */
export function keepNote(session: ScheduledSession, text: string): void {
  session.myNotes = [session.myNotes?.[0] ?? '', encodedNote(text)];
}
