import type { Table } from '../../kit/store.ts';
import { GENES } from './catalogue.ts';

/** By marker: 0, 1 or 2. A marker that was not read is missing. */
export type EffectAlleles = Partial<Record<string, number>>;

/** All that is kept of a genome file. */
export const genomes: Table<{ athleteId: number; effectAlleles: EffectAlleles }> = {
  name: 'genomes',
  id: ({ athleteId }) => athleteId,
};

/** Marker, chromosome, position, and the genotype in one column or two. No comment fits, since it starts with "#". */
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
