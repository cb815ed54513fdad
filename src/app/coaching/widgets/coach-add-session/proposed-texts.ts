import type { PrescriptionPart } from '#schedule/schedule.records';
import type { AdditionalSessionDetails } from '../../coach-session.records';

export const PARTS = ['warmUp', 'mainSet', 'coolDown'] as const satisfies PrescriptionPart[];

export const NO_PROPOSAL = 'Unable to fetch additional session details';

/** The editor leaves blocks of markup, or nothing. */
const couldBeWritten = (text: string) => !text || /^<(p|h\d|ol|ul)\b/.test(text);

/**
 * A session's texts after a change of level, time or warm-up, given the proposals for the former values and for the
 * present ones. Nothing stored says who wrote a text. That it differs from the former proposal is not enough to tell,
 * because a proposal knows nothing of a run's drills.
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
