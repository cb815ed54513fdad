import { ordinal } from '#core/time/format-date';

/** Returns an ordinal such as "91st", or an empty string for a member without a percentile. */
export function ordinalOfPercentile(percentile: number | string | null | undefined, language: string): string {
  const number = parseFloat(String(percentile));
  return Number.isNaN(number) ? '' : ordinal(number, language);
}
