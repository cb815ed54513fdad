import { RaceDistanceId } from '#core/constants/races';
import { addDays, type Day } from '#core/time/days';
import { CITIES, type City } from '../../places/cities.ts';
import { type Distance, RACE_DISTANCES } from './distances.ts';
import { addWeeks, mondaysBetween, weekNumberOf } from './phases.ts';

export interface ListedRace {
  id: number;
  name: string;
  day: Day;
  location: string;
  distance: Distance;
}

const LISTED = RACE_DISTANCES.filter(({ id, isStandard }) => isStandard || id === RaceDistanceId.DUATHLON);

/** Whether a city is so far south that its summer is from November to April. */
const isSouthern = ({ location }: City) => location.lat < -10;
/** One southern city for each weekend of half a year. With fewer or more, some races would have the same name. */
const SOUTH = CITIES.filter(isSouthern).slice(0, 26);
const ELSEWHERE = CITIES.filter((city) => !isSouthern(city));

/** Whether the races of that day take place in the south, where it is summer from November to April. */
export const isRacedInSouth = (day: Day): boolean => day.slice(5) < '05' || day.slice(5) >= '11';

/**
 * Returns the race of a distance in a week, if there is one. All its details follow from distance and week, so it is
 * the same race whenever the list is requested.
 */
function raceIn(monday: Day, distance: Distance): ListedRace[] {
  const week = weekNumberOf(monday);
  if ((week + distance.id) % 3 === 0) return [];
  const day = addDays(monday, week % 4 === distance.id % 4 ? 5 : 6);
  const cities = isRacedInSouth(day) ? SOUTH : ELSEWHERE;
  const city = cities[(week * 37 + distance.id * 101) % cities.length]!;
  const title = distance.raceType === 'tri' ? `${distance.name.replace(' Tri', '')} Triathlon` : distance.name;
  const location = [city.name, city.region, city.countryCode].filter(Boolean).join(', ');
  return [{ id: week * 100 + distance.id, name: `${city.name} ${title} ${day.slice(0, 4)}`, day, location, distance }];
}

/** Returns the races of the coming year by day. Each distance has one on two weekends out of three. */
export function listedRaces(today: Day): ListedRace[] {
  return mondaysBetween(today, addWeeks(today, 51))
    .flatMap((monday) => LISTED.flatMap((distance) => raceIn(monday, distance)))
    .filter(({ day }) => day >= today)
    .sort((one, other) => one.day.localeCompare(other.day));
}
