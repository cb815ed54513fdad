import type { LanguageCode } from '#core/profile/profile.records';
import type { GeneEffect, GeneResult, GeneticsData } from '#diagnostics/genetics/genetics.records';
import { sum } from '../../kit/sum.ts';
import { type Gene, GENES } from './catalogue.ts';
import { CATEGORIES, type Category, TEXTS } from './categories.ts';
import type { EffectAlleles } from './genomes.ts';

/** For each of the five levels, the index of its text in `results`. */
const RESULT_OF_LEVEL = [0, 0, 1, 2, 2] as const;

function effectOf(category: Category, language: LanguageCode, alleles?: EffectAlleles): GeneEffect {
  const { levels, unread, [category]: texts } = TEXTS[language];
  const geneEffectName = texts.name;
  if (!alleles) return { geneEffectName, geneEffectDescription: texts.about };

  const counts = GENES.filter((gene) => gene.category === category).flatMap(({ marker }) => alleles[marker] ?? []);
  if (!counts.length) return { geneEffectName, geneEffectDescription: unread };

  const percent = Math.round((50 * sum(counts)) / counts.length);
  const level = Math.min(Math.floor(percent / 20), 4);
  return {
    geneEffectName,
    geneEffectDescription: texts.results[RESULT_OF_LEVEL[level]!],
    // In English, since the client's gauge doesn't recognise other languages.
    geneEffectScore: category === 'power' ? percent : TEXTS.en.levels[level],
    geneEffectDisplayString: levels[level],
  };
}

function resultOf(
  { category, symbol, marker, effect, other, texts }: Gene,
  language: LanguageCode,
  alleles: EffectAlleles,
): GeneResult {
  const [name, description] = texts[language];
  const genetics = TEXTS[language][category].genotypes.map((summary, count) => ({
    result: other.repeat(2 - count) + effect.repeat(count),
    isMemberResult: alleles[marker] === count,
    summary,
  }));
  return { gene: symbol, name, description, genetics };
}

export function geneticsToWire(language: LanguageCode, alleles?: EffectAlleles): GeneticsData {
  return {
    geneEffectSummary: CATEGORIES.map((category) => effectOf(category, language, alleles)),
    genetics: alleles ? GENES.map((gene) => resultOf(gene, language, alleles)) : [],
  };
}
