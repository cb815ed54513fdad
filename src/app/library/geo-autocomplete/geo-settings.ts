import type { Place } from '#core/position/place.records';

/** A chosen place, as it is reported and kept among the recent searches. */
export interface GeoPlace extends Place {
  description: string;
  active: false;
}

const DEFAULTS = {
  /** False: the three addresses below are asked in place of the maps service. */
  useGoogleGeoApi: true,
  geoPredictionServerUrl: '',
  geoLatLangServiceUrl: '',
  geoLocDetailServerUrl: '',
  /** The keys that lead to the list or the place in those servers' answers. */
  serverResponseListHierarchy: [] as string[],
  serverResponseatLangHierarchy: [] as string[],
  serverResponseDetailHierarchy: [] as string[],
  geoCountryRestriction: [] as string[],
  geoTypes: [] as string[],
  /** Latitude and longitude of a centre that suggestions favour, within `geoRadius` metres. */
  geoLocation: [] as number[],
  geoRadius: 0,
  resOnSearchButtonClickOnly: false,
  inputPlaceholderText: 'Enter Area Name',
  /** The text in the field. */
  inputString: '',
  showSearchButton: true,
  showRecentSearch: true,
  showCurrentLocation: true,
  recentStorageName: 'recentSearches',
  noOfRecentSearchSave: 5,
  currentLocIconUrl: '',
  searchIconUrl: '',
  locationIconUrl: '',
};

export type GeoSettings = typeof DEFAULTS;
export type GeoAutocompleteSettings = { [Key in keyof GeoSettings]?: GeoSettings[Key] | null };

const WHOLE_WORLD_METERS = 20_000_000;

/** Later records hold over earlier ones. Null counts as set: it switches a flag off and empties a text or a list. */
export function workingSettings(...records: (GeoAutocompleteSettings | null | undefined)[]): GeoSettings {
  const settings: Record<string, unknown> = { ...DEFAULTS };
  for (const [key, value] of records.flatMap((record) => Object.entries(record ?? {}))) {
    if (value !== undefined) settings[key] = value ?? (Array.isArray(settings[key]) ? [] : '');
  }
  const working = settings as GeoSettings;
  return working.geoLocation.length === 2
    ? { ...working, geoRadius: working.geoRadius || WHOLE_WORLD_METERS }
    : working;
}

/** The message keys of what is wrong with the settings. */
export function faultsOf(settings: GeoSettings): string[] {
  const needsServers = !settings.useGoogleGeoApi;
  return Object.entries({
    radiusNotSet: settings.geoRadius && settings.geoLocation.length !== 2,
    errorMessage1: needsServers && !settings.geoPredictionServerUrl,
    errorMessage2: needsServers && !settings.geoLatLangServiceUrl,
    errorMessage3: needsServers && !settings.geoLocDetailServerUrl,
  })
    .filter(([, applies]) => applies)
    .map(([name]) => `lib.hvGeoAutoComplete.${name}`);
}
