import type { MemberPreferences } from '#core/profile/profile.records';
import { DATE_ORDERS, usualDateOrder } from '#core/time/date-order';
import { measuredIn } from '../account/measures.ts';
import type { Athlete } from '../account/members.ts';
import { choiceIn, type Fields, isAbsent, rangeIn } from '../kit/fields.ts';

export function preferencesOf({ profile, preferences }: Athlete): MemberPreferences {
  const { measurementSystem = 'standard', prefDateFormat } = profile;
  return {
    ...preferences,
    measurementSystem,
    prefDateFormat: prefDateFormat ?? usualDateOrder(measurementSystem),
  };
}

/** Fields that were not sent stay as they are. Indoor conditions arrive in Fahrenheit and feet. */
export function withPreferences(athlete: Athlete, sent: Fields): Athlete {
  const given = Object.entries(sent).filter(([, value]) => !isAbsent(value));
  const fields = { ...preferencesOf(athlete), ...Object.fromEntries(given) };
  const measured = measuredIn(choiceIn(fields, 'measurementSystem', ['standard', 'metric']), athlete);

  return {
    ...measured,
    profile: { ...measured.profile, prefDateFormat: choiceIn(fields, 'prefDateFormat', DATE_ORDERS) },
    preferences: {
      indoorHumidity: rangeIn(fields, 'indoorHumidity', 0, 100),
      // The form's ends in Celsius lie just outside 0 to 120.
      indoorTemperature: rangeIn(fields, 'indoorTemperature', -1, 121),
      // 7000 feet, shown in whole metres, come back as 7001.
      indoorElevation: rangeIn(fields, 'indoorElevation', 0, 7001),
      runIntensityMetric: choiceIn(fields, 'runIntensityMetric', ['GAP', 'Power']),
      sessionView: choiceIn(fields, 'sessionView', ['SESSION', 'EXPANDED']),
    },
  };
}
