import type { PrescriptionPart } from '#schedule/schedule.records';
import type { AdditionalSessionDetails } from '../../coach-session.records';

export const PARTS = ['warmUp', 'mainSet', 'coolDown'] as const satisfies PrescriptionPart[];

export const NO_PROPOSAL = 'Unable to fetch additional session details';

/** Whether the text may have been written in the editor, which returns markup such as "<p>…</p>" or an empty string. */
const couldBeWritten = (text: string) => !text || /^<(p|h\d|ol|ul)\b/.test(text);

/**
 * Returns a session's texts after a change of level, time or warm-up. `former` and `present` are the back end's
 * proposals for the values before and after the change. Keeps the texts that a coach has written, which are those that
 * differ from `former` and have the editor's markup. A difference alone isn't enough: the stored texts of a run include
 * drills, which proposals lack.
 */
export function followProposal(
  stored: AdditionalSessionDetails,
  former: AdditionalSessionDetails,
  present: AdditionalSessionDetails,
): AdditionalSessionDetails {
  const details = { ...stored };
  for (const part of PARTS) {
    const [text, proposed] = [stored[part] ?? '', former[part] ?? ''];
    const isWritten = text !== proposed && couldBeWritten(text);
    if (!isWritten && present[part] !== former[part]) details[part] = present[part];
  }
  return details;
}
