import { TimeUtils } from '#core/time/time-utils';
import type { PerformanceRecord } from '#sign-in/onboarding.records';
import type { Choices } from './entry-tables';

/**
 * What the member has entered in the dialog. The back end expects the weight with some answers, but not with others.
 */
export interface Entry extends Choices {
  isThreshold: boolean;
  /** The result of the best effort or, if `isThreshold`, the threshold. */
  effort: string;
  longest: string;
  email: string;
  weight?: number;
}

export function swimRecord({ unit, isThreshold, effort, longest, email, weight }: Entry): PerformanceRecord<'swim'> {
  return {
    swimDistance: `100 ${unit}`,
    email,
    swimDurationLongestSession: longest,
    thresholdValue: TimeUtils.getThresholdFromTime(effort),
    ...(isThreshold && { weight }),
  };
}

export function bikeRecord({ unit, isThreshold, effort, longest, email, weight }: Entry): PerformanceRecord<'bike'> {
  const common = { email, bikeDurationLongestSession: longest };
  return isThreshold
    ? { ...common, thresholdValue: effort, bikeDistance: 'manual' }
    : { bikeDistance: unit === 'miles' ? '15 miles' : '25 kilometers', ...common, bikeDistanceTime: effort, weight };
}

export function runRecord(entry: Entry): PerformanceRecord<'run'> {
  const { unit, distance, isThreshold, effort, longest, email, weight } = entry;
  const common = { email, runDurationLongestSession: longest, weight };
  return isThreshold
    ? { runDistance: unit === 'kilometers' ? '1 kilometer' : '1 mile', ...common, thresholdValue: effort }
    : { runDistance: `${distance} kilometers`, ...common, runDistanceTime: effort };
}
