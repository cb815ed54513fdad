import { isTrue } from '#core/flag';
import type { IconName } from '#core/icons/icon-names';
import { sameId } from '#core/ids';
import type { AccountContactRecord } from '#core/profile/account.records';
import type { Bike, MeasurementSystem } from '#core/profile/profile.records';
import { formatDuration } from '#core/time/format-duration';
import type { ScheduledSession } from '#schedule/schedule.records';
import { disciplineOf, secondsOf } from '#schedule/session-rules';
import { isStandard, isWithin, type Units, type WeatherField, weatherRangeOf } from '#schedule/weather';
import { figureOf, formatElevation, type Reading, unitNamesOf, unitsOf } from '../../measures';
import type { ActivityStats } from '../../session-data.records';
import { paceOver } from '../../statistics';

export interface NumberColumn extends Reading {
  heading: string;
}

const SKIES: [word: string, icon: IconName][] = [
  ['cloud', 'cloud'],
  ['snow', 'snowflake'],
  ['rain', 'cloud-rain'],
];

/** Formats a duration in hours and minutes, such as "1:30". Returns an empty string if there is none. */
export const convertToHHMM = (total: string | number | undefined): string =>
  secondsOf(total) ? formatDuration(secondsOf(total), 'H:mm') : '';

export const getWeatherIcon = (desc: string | undefined): IconName =>
  SKIES.find(([word]) => desc?.toLowerCase().includes(word))?.[1] ?? 'sun';

/** Returns a session's location, or the member's town for "home". Empty unless the member's address is known. */
export function getLocationText(location?: string, address?: Partial<AccountContactRecord['accountAddress']>): string {
  if (!location || !address) return '';
  if (location.toLowerCase() !== 'home') return location;
  return [address.city, address.state || address.country || address.countryName].filter(Boolean).join(', ');
}

export function currentBikeOf(session: ScheduledSession, bikes: Bike[] | undefined): Bike | undefined {
  if (disciplineOf(session) !== 'bike') return undefined;
  return (
    bikes?.find(({ bikeId }) => sameId(bikeId, session.bikeId)) ?? bikes?.find(({ bikeActive }) => isTrue(bikeActive))
  );
}

/** Returns a session's distance and the other numbers that suit its discipline, such as the average power of a ride. */
export function linkedNumbersOf(
  session: ScheduledSession,
  totals: ActivityStats | undefined,
  system: MeasurementSystem | undefined,
): NumberColumn[] {
  const stats = (isTrue(session.isLinkedFile) && totals) || {};
  const units = unitsOf(system, disciplineOf(session));
  const names = unitNamesOf(units);
  const column = (heading: string, text: string, unit?: string) => ({ heading, text, unit });

  const pace = column('Avg Moving Pace', paceOver(stats.movingTime, stats, units), names.pace);
  const heartRate = column('Avg HR', figureOf(stats.avgHeartRate));
  // In the older totals, 0 can also mean that the climb wasn't measured, so 0 isn't shown.
  const gain = (session.activityStats ? formatElevation : figureOf)(stats.totalElevationGain);
  const climb = column('Elev Gain', gain, names.height);
  const averages: Record<string, NumberColumn[]> = {
    swim: [column('Calories', figureOf(stats.calories)), pace, heartRate],
    bike: [
      column('Avg Power', figureOf(stats.avgPower)),
      column('Avg Speed', figureOf(stats.avgSpeed), names.speed),
      climb,
    ],
    run: [pace, climb, ...(session.power && session.avgSpeed ? [] : [heartRate])],
  };
  return [column('Distance', figureOf(stats.distance, 1), names.distance), ...(averages[disciplineOf(session)] ?? [])];
}

/**
 * Returns the message for an invalid correction to a session's weather, or undefined for a valid one. The lowest valid
 * temperature is 0 °F or -18 °C.
 */
export function validateWeatherNumbers(field: WeatherField, entry: string, units: Units): string | undefined {
  const usual = weatherRangeOf(field, units);
  const range = field === 'temperature' ? { ...usual, min: isStandard(units) ? 0 : -18 } : usual;
  return isWithin(entry, range) ? undefined : `Please enter some valid value between ${range.min} ~ ${range.max}`;
}
