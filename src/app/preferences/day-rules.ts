import type { WeekdayId } from '#core/profile/profile.records';

export interface TrainingDays {
  dayOff?: string | null;
  bikeLongSessionDay?: string | null;
  runLongSessionDay?: string | null;
}

export interface BrokenDayRule {
  messageKey: string;
  /** In English, for the back end's refusal. */
  text: string;
}

/** What holds while the profile names no long day. */
export const USUAL_LONG_BIKE_DAY: WeekdayId = 'fri';
export const USUAL_LONG_RUN_DAY: WeekdayId = 'wed';

const broken = (key: string, days: string): BrokenDayRule => ({
  messageKey: `preferences.schedule.${key}`,
  text: `${days} cannot be on the same day.`,
});

/** The day off and the two long sessions each need a day of their own. */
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
