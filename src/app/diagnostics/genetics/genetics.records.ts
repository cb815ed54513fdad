export interface GeneEffect {
  geneEffectName: string;
  geneEffectDescription: string;
  /** In the first category, the percentage of power (the rest is endurance). In the others, a level in English. */
  geneEffectScore?: number | string | null;
  geneEffectDisplayString?: string | null;
}

export interface GenotypeResult {
  /** Two letters, one for each allele, such as "AG". */
  result: string;
  isMemberResult: boolean | string;
  summary: string;
}

export interface GeneResult {
  gene: string;
  name: string;
  description: string;
  /** All genotypes of the gene. The third has two effect alleles. */
  genetics: GenotypeResult[] | null;
}

export interface GeneticsData {
  /** In this order: training intensity response, aerobic potential, recovery rate, injury predisposition. */
  geneEffectSummary?: GeneEffect[] | null;
  /** Empty if the member has no results. */
  genetics?: GeneResult[] | null;
}
