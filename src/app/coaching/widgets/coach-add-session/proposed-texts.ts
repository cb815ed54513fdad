import type { PrescriptionPart } from '#schedule/schedule.records';
import type { AdditionalSessionDetails } from '../../coach-session.records';

export const PARTS = ['warmUp', 'mainSet', 'coolDown'] as const satisfies PrescriptionPart[];

export const NO_PROPOSAL = 'Unable to fetch additional session details';

/** Whether a text may come from the editor, which returns blocks of markup or an empty string. */
const couldBeWritten = (text: string) => !text || /^<(p|h\d|ol|ul)\b/.test(text);

/**
 * Returns a session's texts after a change of level, time or warm-up. `former` and `present` are the proposals for the
 * values before and after the change. Texts that a coach has written stay. The session doesn't mark all of them, and a
 * difference from the former proposal isn't enough to recognise them, because a proposal lacks a run's drills.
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
