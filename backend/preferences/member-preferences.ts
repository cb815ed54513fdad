import { INCH_TO_CM, LB_TO_KG } from '#core/constants/units';
import type { AthleteProfile, MeasurementSystem, MemberPreferences } from '#core/profile/profile.records';
import type { Athlete } from '../account/members.ts';
import { choiceIn, type Fields, isAbsent, rangeIn } from '../kit/fields.ts';

export function preferencesOf({ profile, preferences }: Athlete): MemberPreferences {
  const { measurementSystem = 'standard', prefDateFormat } = profile;
  return {
    ...preferences,
    measurementSystem,
    prefDateFormat: prefDateFormat ?? (measurementSystem === 'metric' ? 'DD/MM/YYYY' : 'MM/DD/YYYY'),
  };
}

/** Fields that were not sent stay as they are. Indoor conditions arrive in Fahrenheit and feet. */
export function withPreferences(athlete: Athlete, sent: Fields): Athlete {
  const given = Object.entries(sent).filter(([, value]) => !isAbsent(value));
  const fields = { ...preferencesOf(athlete), ...Object.fromEntries(given) };

  return {
    ...athlete,
    profile: {
      ...measuredIn(choiceIn(fields, 'measurementSystem', ['standard', 'metric']), athlete.profile),
      prefDateFormat: choiceIn(fields, 'prefDateFormat', ['MM/DD/YYYY', 'DD/MM/YYYY']),
    },
    preferences: {
      indoorHumidity: rangeIn(fields, 'indoorHumidity', 0, 100),
      // The form's ends in Celsius lie just outside 0 to 120.
      indoorTemperature: rangeIn(fields, 'indoorTemperature', -1, 121),
      indoorElevation: rangeIn(fields, 'indoorElevation', 0, 7000),
      runIntensityMetric: choiceIn(fields, 'runIntensityMetric', ['GAP', 'Power']),
      sessionView: choiceIn(fields, 'sessionView', ['SESSION', 'EXPANDED']),
    },
  };
}

/** A profile keeps height and weight in its own system, so they change with it. */
function measuredIn(measurementSystem: MeasurementSystem, profile: AthleteProfile): AthleteProfile {
  if (measurementSystem === profile.measurementSystem) return profile;
  const toMetric = measurementSystem === 'metric';
  const convert = (value: unknown, factor: number, decimals: number) =>
    value ? Number((toMetric ? Number(value) * factor : Number(value) / factor).toFixed(decimals)) : undefined;
  return {
    ...profile,
    measurementSystem,
    height: convert(profile.height, INCH_TO_CM, toMetric ? 0 : 1),
    weight: convert(profile.weight, LB_TO_KG, 1),
  };
}
