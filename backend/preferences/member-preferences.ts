import { INCH_TO_CM, LB_TO_KG } from '#core/constants/units';
import type { MeasurementSystem, MemberPreferences } from '#core/profile/profile.records';
import { DATE_ORDERS, usualDateOrder } from '#core/time/date-order';
import { BIKE_WEIGHT_RANGES } from '#profile/bike-tables';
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

/**
 * A profile keeps its lengths and weights in its own system, so they change with it. Each is rounded, and remembered for
 * the way back.
 */
export function measuredIn(measurementSystem: MeasurementSystem, athlete: Athlete): Athlete {
  const { profile, formerMeasures = {} } = athlete;
  if (measurementSystem === profile.measurementSystem) return athlete;
  const toMetric = measurementSystem === 'metric';
  const measures: Athlete['formerMeasures'] = {};
  const converting = (factor: number, decimals: number) => (name: string, present: unknown) => {
    const value = Number(present);
    if (!value) return undefined;
    const former = formerMeasures[name];
    const exact = toMetric ? value * factor : value / factor;
    const converted = former?.became === value ? former.was : Number(exact.toFixed(decimals));
    measures[name] = { was: value, became: converted };
    return converted;
  };
  const [length, weight] = [converting(INCH_TO_CM, 0), converting(LB_TO_KG, 1)];
  const { min: lightest, max: heaviest } = BIKE_WEIGHT_RANGES[measurementSystem];
  const editable = (value?: number) => value && Math.min(heaviest, Math.max(lightest, value));
  return {
    ...athlete,
    formerMeasures: measures,
    profile: {
      ...profile,
      measurementSystem,
      height: length('height', profile.height),
      armSpan: length('armSpan', profile.armSpan),
      weight: weight('weight', profile.weight),
      typicalRaceWeigth: weight('typicalRaceWeigth', profile.typicalRaceWeigth),
      bikes: profile.bikes?.map((bike) => ({
        ...bike,
        bikeWeight: editable(weight(`bike ${bike.bikeId}`, bike.bikeWeight)),
      })),
    },
  };
}
