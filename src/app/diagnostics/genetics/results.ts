import { isTrue } from '#core/flag';
import type { GeneResult, GenotypeResult } from './genetics.records';

/** The categories in the order of the answer, with the message keys for their titles and their impact on training. */
export const EFFECT_CATEGORIES = [
  {
    chartType: 'power',
    text: 'lib.genovara.trainingIntensityResponse',
    impact: 'lib.genovara.trainingIntensityResponseInfluence',
  },
  { chartType: 'aerobic', text: 'lib.genovara.aerobicPotential', impact: 'lib.genovara.aerobicPotentialInfluence' },
  { chartType: 'recovery', text: 'lib.genovara.recoveryRate', impact: 'lib.genovara.recoveryRateInfluence' },
  {
    chartType: 'injury',
    text: 'lib.genovara.injuryPredisposition',
    impact: 'lib.genovara.injuryPredispositionInfluence',
  },
] as const;

export type ChartType = (typeof EFFECT_CATEGORIES)[number]['chartType'];

export const LEVELS = ['very-low', 'low', 'medium', 'high', 'very-high'] as const;

/** Rounds a percentage down to a multiple of five. */
export function getClosestPercentage(result: unknown): number {
  const percent = Number(result);
  return percent >= 0 && percent <= 100 ? Math.floor(percent / 5) * 5 : 0;
}

/** Converts a result in English words to a level, such as "Fast" to "high". Returns undefined for unknown words. */
export function sanitizeResult(result: unknown): (typeof LEVELS)[number] | undefined {
  const words = String(result).toLowerCase();
  const very = words.includes('very') ? 'very-' : '';
  if (/fast|high/.test(words)) return `${very}high`;
  if (words.includes('low')) return `${very}low`;
  return /normal|medium|moderate|middle/.test(words) ? 'medium' : undefined;
}

export const getActiveGene = ({ genetics }: GeneResult): GenotypeResult | undefined =>
  genetics?.find(({ isMemberResult }) => isTrue(isMemberResult));

/** Returns for each of a genotype's two letters whether it is the gene's effect allele. */
export function effectBarsOf({ genetics }: GeneResult, genotype?: GenotypeResult): boolean[] {
  const effectAllele = genetics?.[2]?.result[0];
  return [0, 1].map((position) => !!effectAllele && genotype?.result[position] === effectAllele);
}
