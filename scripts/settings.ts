import { DEFAULT_SETTINGS } from '../src/environments/settings.ts';

/**
 * Returns the settings that environment variables set, as JSON. The variables have the prefix KORVID_, so API_ENDPOINT
 * is read from KORVID_API_ENDPOINT. KORVID_URL already has the prefix, and gets no second one.
 */
export function settingsFromVariables(): string {
  const entries = Object.keys(DEFAULT_SETTINGS).map((name) => [
    name,
    process.env[`KORVID_${name.replace(/^KORVID_/, '')}`],
  ]);
  return JSON.stringify(Object.fromEntries(entries));
}
