import { RaceDistanceId, type RaceType } from '#core/constants/races';
import { MILE_TO_KM, YARD_TO_METER } from '#core/constants/units';
import type { RaceDistance } from '#schedule/add-race.records';
import { refuse } from '../../kit/answers.ts';
import { choiceIn, type Fields, fieldsOf, numberIn } from '../../kit/fields.ts';
import { sum } from '../../kit/sum.ts';
import { type Sport, SPORTS } from '../../prescriptions/zones.ts';

export interface Leg {
  sport: Sport;
  meters: number;
}

export interface Distance {
  id: number;
  name: string;
  raceType: RaceType;
  /**
   * The legs of a race over this distance. If members enter the legs themselves, these are only the usual ones, or
   * none.
   */
  legs: Leg[];
  isStandard: boolean;
}

const [swim, bike, run] = [legOf('swim'), legOf('bike'), legOf('run')];

function legOf(sport: Sport) {
  return (meters: number): Leg => ({ sport, meters });
}

const distancesThatAre =
  (isStandard: boolean) =>
  (id: number, name: string, raceType: RaceType, ...legs: Leg[]): Distance => ({
    id,
    name,
    raceType,
    legs,
    isStandard,
  });
const [standard, custom] = [distancesThatAre(true), distancesThatAre(false)];

export const SPRINT = 1;

/** The distances in the order in which they are offered. */
export const RACE_DISTANCES: Distance[] = [
  standard(SPRINT, 'Sprint', 'tri', swim(750), bike(20_000), run(5000)),
  standard(2, 'Olympic', 'tri', swim(1500), bike(40_000), run(10_000)),
  standard(3, 'Half Tri', 'tri', swim(1900), bike(90_000), run(21_098)),
  standard(4, 'Full Tri', 'tri', swim(3800), bike(180_000), run(42_195)),
  custom(RaceDistanceId.OTHER, 'Other', 'tri'),
  standard(9, '5K', 'run', run(5000)),
  standard(8, '10K', 'run', run(10_000)),
  standard(6, 'Half Marathon', 'run', run(21_098)),
  standard(7, 'Marathon', 'run', run(42_195)),
  custom(RaceDistanceId.ULTRA_MARATHON, 'Ultra Marathon', 'run', run(80_467)),
  custom(RaceDistanceId.CUSTOM_RUN, 'Custom Run', 'run'),
  custom(RaceDistanceId.DUATHLON, 'Duathlon', 'duathlon', run(10_000), bike(40_000), run(5000)),
  custom(RaceDistanceId.CUSTOM_BIKE, 'Cycling', 'bike'),
  custom(RaceDistanceId.AQUABIKE, 'Aquabike', 'aquabike'),
  custom(RaceDistanceId.AQUARUN, 'Aquarun', 'aquarun'),
  custom(RaceDistanceId.AQUATHLON, 'Aquathlon', 'aquathlon'),
];

export const distanceOf = (distanceId: number): Distance =>
  RACE_DISTANCES.find(({ id }) => id === distanceId) ?? refuse('This race distance does not exist.');

/** Whether one of the runs is at least a marathon. The limit is below 42,195 metres, as 26.2 miles are a bit less. */
export const hasMarathonLeg = (legs: readonly Leg[]): boolean =>
  legs.some(({ sport, meters }) => sport === 'run' && meters >= 42_000);

/** In each sport, the metres that take as much out of an athlete as a marathon. */
const LIKE_A_MARATHON: Record<Sport, number> = { swim: 10_000, bike: 160_000, run: 42_000 };

/** Whether a race takes at least as much out of an athlete as a marathon. A half-distance triathlon does. */
export const isExhausting = (legs: readonly Leg[]): boolean =>
  sum(legs.map(({ sport, meters }) => meters / LIKE_A_MARATHON[sport])) >= 1;

const METERS_PER = { METERS: 1, YARDS: YARD_TO_METER, KILOMETERS: 1000, MILES: 1000 * MILE_TO_KM };
const MOST_LEGS = 5;
const LONGEST_LEG_KM = 5000;

/** The names of the two fields in which a request sends a leg's length and its unit. */
type LegNames = [length: string, unit: string];

export function legIn(fields: Fields, sport: Sport, [length, unit]: LegNames): Leg {
  const meters =
    numberIn(fields, length) * METERS_PER[choiceIn(fields, unit, ['METERS', 'YARDS', 'KILOMETERS', 'MILES'])];
  if (meters <= 0) refuse('Every distance must be above zero.');
  if (meters > LONGEST_LEG_KM * 1000) refuse(`No distance can be longer than ${LONGEST_LEG_KM} km.`);
  return { sport, meters: Math.max(1, Math.round(meters)) };
}

export function legsIn(fields: Fields, name: string, names: LegNames): Leg[] {
  const sent = fields[name] ?? [];
  if (!Array.isArray(sent) || sent.length > MOST_LEGS) refuse(`"${name}" must be a list of up to ${MOST_LEGS} legs.`);
  return sent.map(fieldsOf).map((leg) => {
    const segmentType = String(leg['segmentType']).toLowerCase();
    return legIn(leg, choiceIn({ segmentType }, 'segmentType', SPORTS), names);
  });
}

export function distanceToWire({ id, name, raceType, legs }: Distance): RaceDistance {
  const raceDistanceSegments = legs.map(({ sport, meters }) => ({
    segmentType: sport.toUpperCase(),
    segmentMiles: Number((meters / METERS_PER.MILES).toFixed(meters < 1600 ? 2 : 1)),
    segmentMeters: meters,
  }));
  return { id, distanceName: name, raceType, raceDistanceSegments };
}
