/** A kind of stress per session, week or month: "aspw" is the aerobic stress per week. */
export type RatingKey = 'aspw' | 'aspm' | 'tsps' | 'tspw' | 'tspm' | 'msps' | 'mspm' | 'nsps' | 'nspm';
export type OverallField = `overall${'Aerobic' | 'Threshold' | 'Muscular' | 'Neural'}Stress`;
export type QvxMember = 'swimQvx' | 'bikeQvx' | 'runQvx';

/** "-1" if the coach has set no value. */
export interface CoachRatings extends Record<`${RatingKey}Coach`, number | string> {
  sessionType: 'swim' | 'bike' | 'run';
}

/** From 0 to 10. */
export type QuellspanRatings = CoachRatings & Record<RatingKey | OverallField, number | string>;

export type QuellspanProfile = Record<QvxMember, QuellspanRatings>;
export type QuellspanCoachValues = Record<QvxMember, CoachRatings>;
