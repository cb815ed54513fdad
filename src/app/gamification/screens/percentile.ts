import { ordinal } from '#core/time/format-date';

/** "91st", or nothing for a member without a standing. */
export function ordinalOfPercentile(percentile: number | string | null | undefined, language: string): string {
  const number = parseFloat(String(percentile));
  return Number.isNaN(number) ? '' : ordinal(number, language);
}
