import { BASE_ADDRESSES, DEFAULT_SETTINGS, type Settings } from '../src/environments/settings.ts';

/** Takes off a slash at the end, but not one of the two after a scheme: the origin of a local page is "file://". */
export const withoutSlash = (address: string): string => address.replace(/(?<!\/)\/$/, '');

/**
 * Returns the settings that environment variables set. The variables have the prefix KORVID_, so API_ENDPOINT is read
 * from KORVID_API_ENDPOINT. KORVID_URL already has the prefix, and gets no second one.
 */
export function settingsFromVariables(): Partial<Settings> {
  const settings: Partial<Settings> = {};
  for (const name of Object.keys(DEFAULT_SETTINGS) as (keyof Settings)[]) {
    const value = process.env[`KORVID_${name.replace(/^KORVID_/, '')}`];
    if (value !== undefined) settings[name] = BASE_ADDRESSES.includes(name) ? withoutSlash(value) : value;
  }
  return settings;
}
