export type FeaturePerkType =
  | `KORVID_STORE_DISCOUNT_${5 | 10 | 15}`
  | 'SWIM_FORM_ANALYSIS'
  | 'GENOVARA'
  | 'FITNESS_STRESS_READINESS'
  | 'STRENGTH_SESSIONS'
  | 'ADVANCED_RACE_EXECUTION'
  | `KORVID_GEAR_${'BRONZE' | 'SILVER' | 'GOLD' | 'PLATINUM' | 'DIAMOND' | 'DOUBLE_DIAMOND'}`;

export type MemberFeaturePerkStatus =
  'LOCKED' | 'LOCKED_BY_LEVEL' | 'LOCKED_BY_OTHER_PERK' | 'UNAVAILABLE' | 'UNLOCKED';

export interface MemberFeaturePerk {
  id: number;
  featurePerkType: FeaturePerkType;
  memberFeaturePerkStatus: MemberFeaturePerkStatus;
  /** The id of the perk that must be unlocked first. */
  requiredMemberFeaturePerkId?: number;
  title: string;
  subtitle: string;
  description: string;
}

export interface MemberFeaturePerkList {
  featurePerkUnlocksAvailable: number;
  memberFeaturePerks: MemberFeaturePerk[];
}
