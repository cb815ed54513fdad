import { readFileSync } from 'node:fs';
import { EU_COUNTRIES } from '#core/constants/eu-countries';
import type { Country } from '#core/profile/account.records';

/** The list that the application's forms offer. */
const FILE = new URL('../../src/assets/data/countries-with-states.json', import.meta.url);
const CODES = new Set((JSON.parse(readFileSync(FILE, 'utf8')) as Country[]).map(({ code }) => code));

export const isCountry = (code: string): boolean => CODES.has(code);

export const needsConsent = (code: string): boolean => EU_COUNTRIES.some((country) => country.code === code);
