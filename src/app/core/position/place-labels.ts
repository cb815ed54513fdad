import type { Place } from './place.records';

type Addressed = Partial<Pick<Place, 'address_components'>> | null | undefined;

export function getShortAddressComponent(place: Addressed, type: string): string | undefined {
  return place?.address_components?.find(({ types }) => types.includes(type))?.short_name;
}

/** Returns the two most precise names out of town, state and country, such as "Boulder, CO". */
export function formatShortPlaceLabel(place: Addressed): string {
  return ['locality', 'administrative_area_level_1', 'country']
    .map((type) => getShortAddressComponent(place, type))
    .filter(Boolean)
    .slice(0, 2)
    .join(', ');
}
