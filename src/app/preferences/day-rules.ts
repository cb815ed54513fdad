import type { WeekdayId } from '#core/profile/profile.records';

export interface TrainingDays {
  dayOff?: string | null;
  bikeLongSessionDay?: string | null;
  runLongSessionDay?: string | null;
}

export interface BrokenDayRule {
  messageKey: string;
  /** The message in English, for the back end's refusal. */
  text: string;
}

/** The days of the long sessions if the athlete hasn't chosen any. */
export const USUAL_LONG_BIKE_DAY: WeekdayId = 'fri';
export const USUAL_LONG_RUN_DAY: WeekdayId = 'wed';

const broken = (key: string, days: string): BrokenDayRule => ({
  messageKey: `preferences.schedule.${key}`,
  text: `${days} cannot be on the same day.`,
});

/** Returns the rule that the days break, if any: the day off and the two long sessions must be on different days. */
export function brokenDayRule({
  dayOff,
  bikeLongSessionDay,
  runLongSessionDay,
}: TrainingDays): BrokenDayRule | undefined {
  const bike = bikeLongSessionDay || USUAL_LONG_BIKE_DAY;
  const run = runLongSessionDay || USUAL_LONG_RUN_DAY;
  if (dayOff === bike && dayOff === run) return broken('dayOffError1', 'Day Off, Long Bike, and Long Run');
  if (dayOff === bike) return broken('dayOffError2', 'Day Off and Long Bike');
  if (dayOff === run) return broken('dayOffError3', 'Day Off and Long Run');
  return bike === run ? broken('longBikeLongRunError', 'Long Bike and Long Run') : undefined;
}
