import type { Place } from '#core/position/place.records';

/** A chosen place, as it is emitted and stored among the recent searches. */
export interface GeoPlace extends Place {
  description: string;
  active: false;
}

const DEFAULTS = {
  /** Whether to search places with the maps service. If false, the servers at the three URLs below are used. */
  useGoogleGeoApi: true,
  geoPredictionServerUrl: '',
  geoLatLangServiceUrl: '',
  geoLocDetailServerUrl: '',
  /**
   * The keys that lead to the data in the answer of each of these servers: ["data", "places"] stands for
   * `answer.data.places`.
   */
  serverResponseListHierarchy: [] as string[],
  serverResponseatLangHierarchy: [] as string[],
  serverResponseDetailHierarchy: [] as string[],
  geoCountryRestriction: [] as string[],
  geoTypes: [] as string[],
  /** Latitude and longitude of a point. Suggestions within `geoRadius` metres of it are preferred. */
  geoLocation: [] as number[],
  geoRadius: 0,
  resOnSearchButtonClickOnly: false,
  inputPlaceholderText: 'Enter Area Name',
  /** The field's initial text. */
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

/**
 * Fills in the defaults of missing settings. If several records contain a setting, the last one counts. Null turns a
 * flag off, and empties a string or a list.
 */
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

/** Returns the message keys for the errors in the settings. */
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
