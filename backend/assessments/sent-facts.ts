import { type Bounds, BOUNDS } from '#assessments/bounds';
import { LB_TO_KG, METER_TO_FEET } from '#core/constants/units';
import { WEIGHT_RANGES } from '#core/profile/body-measures';
import type { MeasurementSystem } from '#core/profile/profile.records';
import type { Athlete } from '../account/members.ts';
import { lastDayBegun } from '../kit/all-zones.ts';
import { refuse } from '../kit/answers.ts';
import { timeOfDayIn } from '../kit/clock.ts';
import type { Context } from '../kit/context.ts';
import { dayIn, type Fields, lineIn, numberIn, optional, rangeIn } from '../kit/fields.ts';
import { toCelsius, type Weather } from '../places/weather.ts';
import type { Sport } from '../prescriptions/zones.ts';
import { flagIn, positionIn, within } from '../schedule/requests.ts';
import type { Entry, Facts } from './entries.ts';
import { entryToWire } from './entry-wire.ts';
import { resultIn } from './sent-result.ts';

export const systemOf = ({ profile }: Athlete): MeasurementSystem =>
  profile.measurementSystem === 'standard' ? 'standard' : 'metric';

export function kilogramsIn(body: Fields, system: MeasurementSystem): number {
  const { min, max } = WEIGHT_RANGES[system];
  return rangeIn(body, 'currentWeight', min, max) * (system === 'standard' ? LB_TO_KG : 1);
}

/** Reads the weather. An empty field counts as 0. */
function weatherIn(body: Fields, system: MeasurementSystem): Weather {
  const read = (name: string, bounds: Bounds) => optional(within(...bounds), body, name) ?? 0;
  const temperature = read('temperature', BOUNDS.temperature[system]);
  const elevation = read('elevation', BOUNDS.elevation[system]);
  return {
    celsius: system === 'standard' ? toCelsius(temperature) : temperature,
    humidity: read('humidity', BOUNDS.humidity),
    elevationMeters: system === 'standard' ? elevation / METER_TO_FEET : elevation,
  };
}

/** Reads the id of one of the athlete's bikes. An edited entry can keep a bike that has since been removed. */
function bikeIn(body: Fields, { profile }: Athlete, former?: Entry): number | undefined {
  const id = optional(numberIn, body, 'bikeId');
  const isOwn = id === undefined || id === former?.bikeId || profile.bikes?.some(({ bikeId }) => bikeId === id);
  return isOwn ? id : refuse('This bike does not exist.', 404);
}

/** Restores the exact values of fields that are sent back unchanged, since the form shows them rounded. */
function unrounded(facts: Facts, body: Fields, athlete: Athlete, former: Entry): Facts {
  const shown = entryToWire(athlete, former);
  const source = (name: 'temperature' | 'elevation' | 'currentWeight') =>
    Number(body[name]) === shown[name] ? former : facts;
  const { celsius } = source('temperature').weather;
  const { elevationMeters } = source('elevation').weather;
  const { kilograms } = source('currentWeight');
  return { ...facts, kilograms, weather: { ...facts.weather, celsius, elevationMeters } };
}

/**
 * Reads the facts from a request to save an entry, in metric units. An edited entry keeps the fields that no form
 * sends, such as the notes. If it was waiting to be confirmed, saving it confirms it.
 */
export function factsIn(context: Context, body: Fields, athlete: Athlete, sport: Sport, former?: Entry): Facts {
  const system = systemOf(athlete);
  const day = dayIn(body, 'assessmentDate');
  if (day > lastDayBegun(context)) refuse('An assessment cannot lie in the future.');

  const town = { city: lineIn(body, 'city'), region: lineIn(body, 'state'), countryCode: lineIn(body, 'country') };
  const facts: Facts = {
    ...former,
    athleteId: athlete.id,
    day,
    startMinute: timeOfDayIn(body, 'trainAssessTime'),
    indoor: flagIn(body, 'indoor'),
    place: { ...town, ...positionIn(body) },
    weather: {
      ...weatherIn(body, system),
      windSpeedMps: optional(within(0, 120), body, 'windSpeedMps') ?? former?.weather.windSpeedMps,
      pressure: optional(within(0, 1200), body, 'pressure') ?? former?.weather.pressure,
    },
    kilograms: kilogramsIn(body, system),
    result: resultIn(body, sport, system),
    heartRate: sport === 'swim' ? undefined : optional(within(...BOUNDS.heartRate), body, 'ahr'),
    bikeId: sport === 'bike' ? bikeIn(body, athlete, former) : undefined,
    isWaiting: undefined,
  };
  return former ? unrounded(facts, body, athlete, former) : facts;
}
