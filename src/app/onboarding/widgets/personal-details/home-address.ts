import { applyWhen, type SchemaPathTree } from '@angular/forms/signals';
import { getShortAddressComponent } from '#core/position/place-labels';
import type { Place } from '#core/position/place.records';
import { rule } from '#library/field/rules';
import { requireText } from './form-faults';
import './i18n/texts';

/** The content of the search field. `place` is null until a place has been found or chosen for the text. */
export interface SearchedLocation {
  text: string;
  place: Place | null;
}

/**
 * A new member's home, found by search or entered by hand. Keeps what was entered in both ways, so that switching
 * between them loses nothing.
 */
export interface HomeAddressDraft {
  isManualAddressEntry: boolean;
  location: SearchedLocation;
  city: string;
  state: string;
  country: string;
}

export interface HomeAddress {
  city?: string;
  state?: string;
  zip?: string;
  /** The country's two-letter code, such as "US", or an empty string if the country isn't known. */
  country: string;
}

export const NO_LOCATION: SearchedLocation = { text: '', place: null };

export const NO_ADDRESS: HomeAddressDraft = {
  isManualAddressEntry: false,
  location: NO_LOCATION,
  city: '',
  state: '',
  country: '',
};

export function addressOf({ isManualAddressEntry, location, city, state, country }: HomeAddressDraft): HomeAddress {
  return isManualAddressEntry ? { city: city.trim(), state: state.trim(), country } : addressAt(location.place);
}

export function addressAt(place: Place | null): HomeAddress {
  const part = (type: string) => getShortAddressComponent(place, type);
  return {
    city: part('locality'),
    state: part('administrative_area_level_1'),
    zip: part('postal_code'),
    country: part('country') ?? '',
  };
}

/**
 * Whether a text was entered for which no town is known. A country alone isn't enough, nor a town without a country.
 */
export function isUnresolved({ text, place }: SearchedLocation): boolean {
  const { city, zip, country } = addressAt(place);
  return !!text && !((city || zip) && country);
}

/**
 * Returns the town among a geocoder's results, which begin with street addresses. Without a town, returns the postal
 * code's area or the country.
 */
export function townAmong(results: readonly Place[]): SearchedLocation {
  const place = ['locality', 'postal_code', 'country']
    .map((type) => results.find(({ types }) => types.includes(type)))
    .find(Boolean);
  return place ? { text: place.formatted_address, place } : NO_LOCATION;
}

/** Adds the validation of the address to a form. Checks only the visible fields. The `messages` are message keys. */
export function checkHomeAddress(
  path: SchemaPathTree<HomeAddressDraft>,
  messages: { empty: string; notFound: string },
): void {
  applyWhen(
    path,
    ({ value }) => value().isManualAddressEntry,
    ({ city, state, country }) => [city, state, country].forEach((part) => requireText(part, messages.empty)),
  );
  applyWhen(
    path,
    ({ value }) => !value().isManualAddressEntry,
    ({ location }) =>
      rule(location, (value) => (value.text ? isUnresolved(value) && messages.notFound : messages.empty)),
  );
}
