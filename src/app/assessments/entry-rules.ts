import { isTrue } from '#core/flag';
import type { Bike } from '#core/profile/profile.records';
import { type Id, sameId } from '#core/ids';
import { readDay } from '#core/time/days';
import { formatDuration } from '#core/time/format-duration';
import { TimeUtils } from '#core/time/time-utils';
import type { Assessment, Time } from './assessment.records';

export const isManual = (entry: Assessment): boolean => entry.assessmentMode === 'MANUAL';

export const isWaiting = (entry: Assessment): boolean => isTrue(entry.updateFtpRequired);

/** Whether the value is missing or an empty string. 0 is a value. */
export const isEmpty = (value: unknown): value is '' | null | undefined => (value ?? '') === '';

/** Returns the id that names the entry in a request: `id` or, before confirmation, `sessionActualAssessmentId`. */
export function identityOf(entry: Assessment): Pick<Assessment, 'id' | 'sessionActualAssessmentId'> {
  const { id, sessionActualAssessmentId } = entry;
  return isWaiting(entry) && !isEmpty(sessionActualAssessmentId) ? { sessionActualAssessmentId } : { id };
}

/** Whether both are the same entry. An entry that waits for confirmation may have no `id`. */
export const isSameEntry = (one: Assessment, other: Assessment) =>
  other.id == null ? sameId(one.sessionActualAssessmentId, other.sessionActualAssessmentId) : sameId(one.id, other.id);

/** Converts a time like "7:30pm" or "07:30 PM" to minutes after midnight. */
export function minuteOfDay(time: string | undefined): number {
  const [, hour = 0, minute = 0, half = 'a'] = /(\d+):(\d+)\s*([ap])?/i.exec(time ?? '') ?? [];
  return ((Number(hour) % 12) + (half.toLowerCase() === 'p' ? 12 : 0)) * 60 + Number(minute);
}

/** Adds the hours to a stored duration, for a field that shows them: "12:30" becomes "00:12:30". */
export function withHours(time: Time | undefined): string | undefined {
  if (isEmpty(time)) return undefined;
  const text = String(time);
  return text.split(':').length === 3 ? text : formatDuration(TimeUtils.calculateTimeInSecs(text), 'HH:mm:ss');
}

/**
 * Sorts the entries by date and time, newest first. Entries without a readable date come last. Also restores the spaces
 * in notes, which may arrive as "%20".
 */
export function newestFirst(entries: Assessment[]): Assessment[] {
  const dayOf = (entry: Assessment) => readDay(entry.assessmentDate) ?? '';
  return entries
    .map((entry) => (entry.comments ? { ...entry, comments: entry.comments.replaceAll('%20', ' ') } : entry))
    .sort(
      (a, b) => dayOf(b).localeCompare(dayOf(a)) || minuteOfDay(b.trainAssessTime) - minuteOfDay(a.trainAssessTime),
    );
}

interface WithBikes {
  bikes?: Bike[] | null;
}

export const pickDefaultTrainingBikeId = ({ bikes }: WithBikes): Id | undefined =>
  (bikes?.find((bike) => isTrue(bike.defaultTrainingBike)) ?? bikes?.[0])?.bikeId;

export const bikeNameOf = ({ bikes }: WithBikes, bikeId: Id | undefined): string =>
  bikes?.find((bike) => sameId(bike.bikeId, bikeId))?.nickName ?? '';
