/** The range of scores of each level. "Beginner" isn't listed, since it is the lower half of "Novice". */
export const SCORE_RANGES = [
  { level: 'Novice', start: 1, end: 30 },
  { level: 'Developing', start: 31, end: 47 },
  { level: 'Intermediate', start: 48, end: 62 },
  { level: 'Competitive', start: 63, end: 66 },
  { level: 'Highly Competitive', start: 67, end: 74 },
  { level: 'Elite', start: 75, end: 100 },
] as const;

export const TOP_BEGINNER_SCORE = 15;

export type PerformanceLevel = 'Beginner' | (typeof SCORE_RANGES)[number]['level'];

/** Returns the level of a score, for the back end. The screens show the level that comes with each score. */
export function levelOf(score: number): PerformanceLevel {
  if (score <= TOP_BEGINNER_SCORE) return 'Beginner';
  return SCORE_RANGES.find(({ end }) => score <= end)?.level ?? 'Elite';
}

const PICTURES_PER_LEVEL = 3;

export function scoreImageOf(level: PerformanceLevel, score: number): string {
  const index = level === 'Beginner' ? 0 : SCORE_RANGES.findIndex((range) => range.level === level);
  const { start, end } = SCORE_RANGES[index]!;
  const share = (Math.min(end, Math.max(start, score)) - start + 1) / (end - start + 1);
  return `/assets/img/qor-scores/score-${Math.ceil(share * PICTURES_PER_LEVEL) + PICTURES_PER_LEVEL * index}.svg`;
}
