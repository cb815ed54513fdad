import { DEFAULT_SETTINGS } from '../src/environments/settings.ts';

/** Reads the settings from the environment: API_ENDPOINT from KORVID_API_ENDPOINT, KORVID_URL from KORVID_URL. */
export function settingsFromVariables(): string {
  const entries = Object.keys(DEFAULT_SETTINGS).map((name) => [
    name,
    process.env[`KORVID_${name.replace(/^KORVID_/, '')}`],
  ]);
  return JSON.stringify(Object.fromEntries(entries));
}

if (import.meta.main) process.stdout.write(settingsFromVariables());
