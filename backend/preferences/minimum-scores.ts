import type { SegmentType, TavrinScorePreference } from '#core/profile/profile.records';
import { type Fields, optional, rangeIn } from '../kit/fields.ts';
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
  const scoreIn = (fields: Fields, name: string) => rangeIn(fields, name, LOWEST, HIGHEST);
  const scores = minimumScoresOf(store, athleteId).map(({ segmentTypeEnum, minimumTavrinScore: former }) => ({
    segmentTypeEnum,
    minimumTavrinScore: optional(scoreIn, sent, segmentTypeEnum) ?? former,
  }));
  store.put(minimumScores, { athleteId, scores });
}
