import { RaceDistanceId } from '#core/constants/races';
import { addDays, type Day } from '#core/time/days';
import { CITIES } from '../../places/cities.ts';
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

/** Everything about it follows from its week and distance, so it is the same race on every day that it is asked for. */
function raceIn(monday: Day, distance: Distance): ListedRace[] {
  const week = weekNumberOf(monday);
  if ((week + distance.id) % 3 === 0) return [];
  const city = CITIES[(week * 37 + distance.id * 101) % CITIES.length]!;
  const day = addDays(monday, week % 4 === distance.id % 4 ? 5 : 6);
  const title = distance.raceType === 'tri' ? `${distance.name.replace(' Tri', '')} Triathlon` : distance.name;
  const location = [city.name, city.region, city.countryCode].filter(Boolean).join(', ');
  return [{ id: week * 100 + distance.id, name: `${city.name} ${title} ${day.slice(0, 4)}`, day, location, distance }];
}

/** The races of the coming year, by day: for each distance on two weekends of three. */
export function listedRaces(today: Day): ListedRace[] {
  return mondaysBetween(today, addWeeks(today, 51))
    .flatMap((monday) => LISTED.flatMap((distance) => raceIn(monday, distance)))
    .filter(({ day }) => day >= today)
    .sort((one, other) => one.day.localeCompare(other.day));
}
