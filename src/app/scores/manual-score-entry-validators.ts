import type { MeasurementSystem } from '#core/profile/profile.records';
import { TimeUtils } from '#core/time/time-utils';
import { ANSWER_BOUNDS, type AnswerBounds } from './answer-bounds';

/**
 * A check of a typed answer, for `rule`. Returns the message key for the error, or undefined for a valid or empty
 * string.
 */
export type AnswerCheck = (text: string) => string | undefined;

const { swimPace, bikeTime, bikePower, runTime, runPace, longestSession } = ANSWER_BOUNDS;

const check =
  (passes: (text: string) => boolean, message: string): AnswerCheck =>
  (text) =>
    !text || passes(text) ? undefined : message;

const isClockTime = (text: string) => TimeUtils.isTimeValid(text) && text.split(':').every(TimeUtils.isValidMinOrSec);

/** Returns a check of a time's total length. It accepts "5:75" as well as "6:15". */
export const totalWithin = ({ min, max, message }: AnswerBounds): AnswerCheck =>
  check((text) => TimeUtils.isTimeInBetween(text, min, max), message);

/** Returns a check of a time's total length that also rejects minutes and seconds above 59. */
export const clockTimeWithin = ({ min, max, message }: AnswerBounds): AnswerCheck =>
  check((text) => isClockTime(text) && TimeUtils.isTimeInBetween(text, min, max), message);

const runFormatFault = check(isClockTime, 'runPerformance.validators.invalidFormat');

export const ManualScoreEntryValidators = {
  swimDistanceTimeValidator: (unit: 'yards' | 'meters'): AnswerCheck => clockTimeWithin(swimPace[unit]),
  longestSwimValidator: (): AnswerCheck => clockTimeWithin(longestSession.swim),

  bikeDistanceTimeValidator: (unit: string): AnswerCheck =>
    totalWithin(unit === 'miles' ? bikeTime.miles : bikeTime.kilometers),
  bikeFTPValidator: (): AnswerCheck =>
    check((text) => Number(text) >= Number(bikePower.min) && Number(text) <= Number(bikePower.max), bikePower.message),
  longestBikeValidator: (): AnswerCheck => clockTimeWithin(longestSession.bike),

  /** Checks the time over the distance in the mode "auto", and the pace in any other mode. */
  runDistanceTimeValidator(mode: string, distance: '5k' | '10k', system: MeasurementSystem): AnswerCheck {
    const rangeFault = totalWithin(mode === 'auto' ? runTime[distance] : runPace[distance][system]);
    return (text) => runFormatFault(text) ?? rangeFault(text);
  },
  runFTPValidator: (unit: string): AnswerCheck => totalWithin(runPace['10k'][unit === 'miles' ? 'standard' : 'metric']),
  longestRunValidator: (): AnswerCheck => clockTimeWithin(longestSession.run),
};
