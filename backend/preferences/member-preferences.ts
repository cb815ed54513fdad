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

/**
 * Returns the athlete with the sent preferences. Those that weren't sent stay unchanged. Indoor temperature and
 * elevation are always in °F and feet.
 */
export function withPreferences(athlete: Athlete, sent: Fields): Athlete {
  const given = Object.entries(sent).filter(([, value]) => !isAbsent(value));
  const fields = { ...preferencesOf(athlete), ...Object.fromEntries(given) };
  const measured = measuredIn(choiceIn(fields, 'measurementSystem', ['standard', 'metric']), athlete);

  return {
    ...measured,
    profile: { ...measured.profile, prefDateFormat: choiceIn(fields, 'prefDateFormat', DATE_ORDERS) },
    preferences: {
      indoorHumidity: rangeIn(fields, 'indoorHumidity', 0, 100),
      // In °F. The form's limits are whole degrees Celsius, which convert to just below 0 and just above 120 °F.
      indoorTemperature: rangeIn(fields, 'indoorTemperature', -1, 121),
      // In feet. The form's limit of 7000 feet is shown as 2134 metres, which convert back to 7001 feet.
      indoorElevation: rangeIn(fields, 'indoorElevation', 0, 7001),
      runIntensityMetric: choiceIn(fields, 'runIntensityMetric', ['GAP', 'Power']),
      sessionView: choiceIn(fields, 'sessionView', ['SESSION', 'EXPANDED']),
    },
  };
}
