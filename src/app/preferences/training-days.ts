import { TranslateHolder } from '#core/language/translate-holder';
import type { AthleteProfile, WeekdayId } from '#core/profile/profile.records';
import type { DropdownItem } from '#library/dropdown/dropdown-item';
import { USUAL_LONG_BIKE_DAY, USUAL_LONG_RUN_DAY } from './day-rules';

export type DayChoice = WeekdayId | 'none';

/** The fields of the profile that shape the week. */
export type WeekShape = Pick<
  AthleteProfile,
  'bikeLongSessionDay' | 'runLongSessionDay' | 'dayOff' | 'trainingDaysPerWeek' | 'phaseTrainingPreferences'
>;

/** The message key for each day's name, in the order of the menu for the day off. */
export const WEEK_DAYS: Record<DayChoice, string> = {
  none: 'preferences.noDay',
  mon: 'Monday',
  tue: 'Tuesday',
  wed: 'Wednesday',
  thu: 'Thursday',
  fri: 'Friday',
  sat: 'Saturday',
  sun: 'Sunday',
};

export const DAYS_OFF = Object.keys(WEEK_DAYS) as DayChoice[];

export const LONG_SESSIONS = [
  { discipline: 'bike', field: 'bikeLongSessionDay', days: ['fri', 'sat', 'sun'] },
  { discipline: 'run', field: 'runLongSessionDay', days: ['wed', 'sat', 'sun'] },
] as const;

export const dayName = (day: DayChoice): string => TranslateHolder.instant(WEEK_DAYS[day] ?? day);

export const dayItems = <Day extends DayChoice>(days: readonly Day[]): DropdownItem<Day>[] =>
  days.map((value) => ({ value, text: dayName(value) }));

/** Returns the profile's choices as the screens show them, with the usual days in place of missing ones. */
export function shapeOf(profile: WeekShape) {
  return {
    bikeLongSessionDay: profile.bikeLongSessionDay || USUAL_LONG_BIKE_DAY,
    runLongSessionDay: profile.runLongSessionDay || USUAL_LONG_RUN_DAY,
    dayOff: profile.dayOff || 'none',
    strengthSessions: Number(profile.trainingDaysPerWeek) === 2,
    phaseTrainingPreferences: profile.phaseTrainingPreferences,
  };
}

export const strengthChange = (isOn: boolean): WeekShape => ({ trainingDaysPerWeek: isOn ? 2 : 0 });

export const longDaysDiffer = (one: WeekShape, other: WeekShape): boolean =>
  LONG_SESSIONS.some(({ field }) => shapeOf(one)[field] !== shapeOf(other)[field]);
