import type { Table } from '../../kit/store.ts';
import { GENES } from './catalogue.ts';

/** The number of effect alleles (0, 1 or 2) by marker. Markers that weren't read are missing. */
export type EffectAlleles = Partial<Record<string, number>>;

/** The effect alleles of each athlete. Nothing else of a genome file is stored. */
export const genomes: Table<{ athleteId: number; effectAlleles: EffectAlleles }> = {
  name: 'genomes',
  id: ({ athleteId }) => athleteId,
};

/**
 * Matches a genome file's line for a known marker: the marker, its chromosome and position, and the genotype in one or
 * two columns. Comments don't match, as they start with "#".
 */
const KNOWN_LINE = new RegExp(
  String.raw`^(${GENES.map(({ marker }) => marker).join('|')})\t\w{1,5}\t\d{1,12}\t([ACGT])\t?([ACGT])[ \t]{0,9}$`,
  'gm',
);

export function readGenome(bytes: Buffer): EffectAlleles {
  const found: EffectAlleles = {};
  for (const [, marker, ...letters] of bytes.toString('latin1').matchAll(KNOWN_LINE)) {
    const { effect, other } = GENES.find((gene) => gene.marker === marker)!;
    const isKnown = letters.every((letter) => letter === effect || letter === other);
    if (isKnown) found[marker!] = letters.filter((letter) => letter === effect).length;
  }
  return found;
}
