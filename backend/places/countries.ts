import { readFileSync } from 'node:fs';
import { EU_COUNTRIES } from '#core/constants/eu-countries';
import type { Country } from '#core/profile/account.records';

/** The countries and states that the application's forms offer. */
const FILE = new URL('../../src/assets/data/countries-with-states.json', import.meta.url);
export const COUNTRIES = new Map(
  (JSON.parse(readFileSync(FILE, 'utf8')) as Country[]).map((country) => [country.code, country]),
);

export const isCountry = (code: string): boolean => COUNTRIES.has(code);

/** Returns the code of a state, such as "CA", given its code or name. Undefined if the forms don't offer the state. */
export const stateCodeOf = (countryCode: string, state: string): string | undefined =>
  COUNTRIES.get(countryCode)?.states.find(({ code, name }) => code === state || name === state)?.code;

export const needsConsent = (code: string): boolean => EU_COUNTRIES.some((country) => country.code === code);
