import { INCH_TO_CM, LB_TO_KG } from '#core/constants/units';
import type { AthleteProfile, MeasurementSystem } from '#core/profile/profile.records';
import { BIKE_WEIGHT_RANGES } from '#profile/bike-tables';
import type { Athlete } from './members.ts';

/**
 * Converts the lengths and weights of an athlete's profile to another system of measurement. The results are rounded,
 * so the former values are stored, and restored if the athlete changes back.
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

/** Converts edited fields to the athlete's units, which may have changed since the client read the profile. */
export function inUnitsOf(athlete: Athlete, edited: Partial<AthleteProfile>): Partial<AthleteProfile> {
  const { measurementSystem } = athlete.profile;
  const before = measuredIn(edited.measurementSystem ?? measurementSystem, athlete);
  const { profile } = measuredIn(measurementSystem, { ...before, profile: { ...before.profile, ...edited } });
  const names = (['height', 'armSpan', 'weight', 'typicalRaceWeigth'] as const).filter((name) => name in edited);
  return { ...edited, ...Object.fromEntries(names.map((name) => [name, profile[name]])), measurementSystem };
}
