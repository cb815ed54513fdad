/** A kind of stress per session, week or month: "aspw" is the aerobic stress per week. */
export type RatingKey = 'aspw' | 'aspm' | 'tsps' | 'tspw' | 'tspm' | 'msps' | 'mspm' | 'nsps' | 'nspm';
export type OverallField = `overall${'Aerobic' | 'Threshold' | 'Muscular' | 'Neural'}Stress`;
export type QvxMember = 'swimQvx' | 'bikeQvx' | 'runQvx';

/** The ratings that a coach has set. A rating that the coach hasn't set is "-1". */
export interface CoachRatings extends Record<`${RatingKey}Coach`, number | string> {
  sessionType: 'swim' | 'bike' | 'run';
}

/**
 * An athlete's ratings in one discipline, from 0 to 10: Korvid's defaults, the coach's ratings, and the means by kind
 * of stress.
 */
export type QuellspanRatings = CoachRatings & Record<RatingKey | OverallField, number | string>;

export type QuellspanProfile = Record<QvxMember, QuellspanRatings>;
export type QuellspanCoachValues = Record<QvxMember, CoachRatings>;
