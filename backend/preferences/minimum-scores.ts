import type { SegmentType, TavrinScorePreference } from '#core/profile/profile.records';
import { refuse } from '../kit/answers.ts';
import { type Fields, numberIn, optional } from '../kit/fields.ts';
import type { Store, Table } from '../kit/store.ts';

const DISCIPLINES: SegmentType[] = ['SWIM', 'BIKE', 'RUN'];
const [LOWEST, USUAL, HIGHEST] = [60, 75, 90];

const minimumScores: Table<{ athleteId: number; scores: TavrinScorePreference[] }> = {
  name: 'minimum-scores',
  id: (row) => row.athleteId,
};

export function minimumScoresOf(store: Store, athleteId: number): TavrinScorePreference[] {
  return (
    store.get(minimumScores, athleteId)?.scores ??
    DISCIPLINES.map((segmentTypeEnum) => ({ segmentTypeEnum, minimumTavrinScore: USUAL }))
  );
}

export function saveMinimumScores(store: Store, athleteId: number, sent: Fields): void {
  const scores = minimumScoresOf(store, athleteId).map(({ segmentTypeEnum, minimumTavrinScore: former }) => {
    const score = optional(numberIn, sent, segmentTypeEnum) ?? former;
    if (!Number.isInteger(score) || score < LOWEST || score > HIGHEST) {
      refuse(`"${segmentTypeEnum}" must be a whole number from ${LOWEST} to ${HIGHEST}.`);
    }
    return { segmentTypeEnum, minimumTavrinScore: score };
  });
  store.put(minimumScores, { athleteId, scores });
}
