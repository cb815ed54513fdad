import type { MeasurementSystem, MemberPreferences } from '#core/profile/profile.records';
import { getShortAddressComponent } from '#core/position/place-labels';
import type { Place } from '#core/position/place.records';
import { TemperatureUtils } from '#core/units/unit-utils';
import type { ClosestWeather } from '#schedule/schedule.records';
import { isEmpty } from './entry-rules';

export const UNITS = {
  standard: { weight: 'lbs', degrees: 'F', height: 'ft', road: 'mi' },
  metric: { weight: 'kg', degrees: 'C', height: 'm', road: 'km' },
} as const;

export const systemOf = (profile: { measurementSystem?: string }): MeasurementSystem =>
  profile.measurementSystem === 'standard' ? 'standard' : 'metric';

/** The settings of the search field for the place of an assessment. */
export const PLACE_SEARCH = {
  showSearchButton: false,
  geoTypes: ['(regions)', '(cities)'],
  showCurrentLocation: true,
  showRecentSearch: true,
};

export function placeFieldsOf(place: Partial<Place> | null) {
  return {
    latitude: place?.geometry?.location.lat,
    longitude: place?.geometry?.location.lng,
    city: getShortAddressComponent(place, 'locality') ?? '',
    state: getShortAddressComponent(place, 'administrative_area_level_1') ?? '',
    country: getShortAddressComponent(place, 'country') ?? '',
  };
}

export type IndoorClimate = Pick<MemberPreferences, 'indoorTemperature' | 'indoorHumidity'>;

/**
 * Returns the weather at `hour` (0 to 23), in the member's units. If the temperature or the humidity isn't known for
 * that hour, uses the value for the whole day. For an indoor session, both come from the member's `room`.
 */
export function environmentOf(weather: ClosestWeather, hour: number, system: MeasurementSystem, room?: IndoorClimate) {
  const hourly = weather.hourlyList?.findLast(({ hourOfDay }) => Number(hourOfDay) === hour * 100);
  const isStandard = system === 'standard';
  const degrees = isStandard ? 'tempF' : 'tempC';
  const inUnits = (fahrenheit: number) =>
    isStandard || isEmpty(fahrenheit) ? fahrenheit : TemperatureUtils.ftoc(fahrenheit);
  return {
    temperature: room ? inUnits(room.indoorTemperature) : (hourly?.[degrees] ?? weather[degrees]),
    humidity: room ? room.indoorHumidity : (hourly?.humidity ?? weather.humidity),
    elevation: isStandard ? weather.elevationFt : weather.elevationMeters,
    air: hourly && { windSpeedMps: hourly.windSpeedMps, pressure: hourly.pressure },
  };
}
