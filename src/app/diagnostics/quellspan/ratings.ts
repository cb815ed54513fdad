import type {
  CoachRatings,
  OverallField,
  QuellspanCoachValues,
  QuellspanProfile,
  QuellspanRatings,
  QvxMember,
  RatingKey,
} from './quellspan.records.ts';

export interface RatingGroup {
  /** A message key. */
  title: string;
  color: string;
  ratings: RatingKey[];
  overall: OverallField;
}

export const RATING_GROUPS: RatingGroup[] = [
  {
    title: 'lib.quellspan.aerobicStressRating',
    color: '#00e0ff',
    ratings: ['aspw', 'aspm'],
    overall: 'overallAerobicStress',
  },
  {
    title: 'lib.quellspan.thresholdStressRating',
    color: '#9e00ff',
    ratings: ['tsps', 'tspw', 'tspm'],
    overall: 'overallThresholdStress',
  },
  {
    title: 'lib.quellspan.muscularStressRating',
    color: '#cc00ff',
    ratings: ['msps', 'mspm'],
    overall: 'overallMuscularStress',
  },
  {
    title: 'lib.quellspan.neuralStressRating',
    color: '#ff00c7',
    ratings: ['nsps', 'nspm'],
    overall: 'overallNeuralStress',
  },
];

export const RATING_KEYS = RATING_GROUPS.flatMap(({ ratings }) => ratings);
export const QVX_MEMBERS: QvxMember[] = ['swimQvx', 'bikeQvx', 'runQvx'];
export const NO_COACH_VALUE = '-1';
export const HIGHEST_RATING = 10;

/** Writes "aspw" as "ASpW". */
export const labelOf = (key: RatingKey): string => key.toUpperCase().replace('P', 'p');

/** Returns the rating that counts: the coach's or, if the coach has set none, Korvid's default. */
export function ratingInForce(ratings: QuellspanRatings, key: RatingKey): number {
  const ofCoach = Number.parseFloat(String(ratings[`${key}Coach`]));
  return ofCoach >= 0 ? ofCoach : Number(ratings[key]) || 0;
}

export function overallOf(ratings: QuellspanRatings, group: RatingGroup): number {
  const total = group.ratings.reduce((sum, key) => sum + ratingInForce(ratings, key), 0);
  return Math.round((10 * total) / group.ratings.length) / 10;
}

export function stepped(
  ratings: QuellspanRatings,
  group: RatingGroup,
  key: RatingKey,
  isUp: boolean,
): QuellspanRatings {
  const value = ratingInForce(ratings, key) + (isUp ? 1 : -1);
  const changed = value < 0 || value > HIGHEST_RATING ? ratings : { ...ratings, [`${key}Coach`]: String(value) };
  return { ...changed, [group.overall]: overallOf(changed, group) };
}

/**
 * Returns the coach's ratings to save. Ratings that the coach hasn't set stay unset, so that Korvid's defaults count.
 */
export function coachValuesOf({ swimQvx, bikeQvx, runQvx }: QuellspanProfile): QuellspanCoachValues {
  const of = (ratings: QuellspanRatings) =>
    ({
      ...Object.fromEntries(RATING_KEYS.map((key) => [`${key}Coach`, ratings[`${key}Coach`] ?? NO_COACH_VALUE])),
      sessionType: ratings.sessionType,
    }) as CoachRatings;
  return { swimQvx: of(swimQvx), bikeQvx: of(bikeQvx), runQvx: of(runQvx) };
}
