import { DEFAULT_SETTINGS } from '../src/environments/settings.ts';

/**
 * Returns the settings that are set as environment variables, as JSON. The variables have the prefix KORVID_:
 * API_ENDPOINT is read from KORVID_API_ENDPOINT, but KORVID_URL, which has the prefix already, from KORVID_URL.
 */
export function settingsFromVariables(): string {
  const entries = Object.keys(DEFAULT_SETTINGS).map((name) => [
    name,
    process.env[`KORVID_${name.replace(/^KORVID_/, '')}`],
  ]);
  return JSON.stringify(Object.fromEntries(entries));
}

if (import.meta.main) process.stdout.write(settingsFromVariables());
