import type { CompensationOverride } from './compensation.records.ts';

// The back end imports this file, too. Requests and answers contain the keys of these objects; screens show the values.

export const CoachAdjustmentTypes = {
  COACHING_SERVICES: 'Coaching Services',
  ON_DEMAND_COACHING_SERVICES: 'On Demand Coaching Services',
  KORVID_POOL_SCHOOL: 'Korvid Pool School',
  KORVID_POOL_SCHOOL_COACHING: 'Korvid Pool School Coaching',
  KORVID_POOL_SCHOOL_REFERRALS: 'Korvid Pool School Referrals',
  COACH_COMMUNITY: 'Coach Community',
  COACH_EDUCATION: 'Coach Education',
  OTHER: 'Other',
};
export type AdjustmentType = keyof typeof CoachAdjustmentTypes;
export const ADJUSTMENT_TYPES = Object.keys(CoachAdjustmentTypes) as AdjustmentType[];

/** Types that can't be chosen for an adjustment. Adjustments that already have such a type are still listed. */
export const excludedAdjustmentTypes: AdjustmentType[] = ['COACH_COMMUNITY', 'KORVID_POOL_SCHOOL'];

export const CompensationTiers = {
  COACH_BROUGHT_PAY_TIER_1: 'Tier 1',
  COACH_BROUGHT_PAY_TIER_2: 'Tier 2',
  COACH_BROUGHT_PAY_TIER_3: 'Tier 3',
  COACH_BROUGHT_PAY_TIER_4: 'Tier 4',
  COACH_BROUGHT_PAY_TIER_5: 'Tier 5',
};
export type CompensationTier = keyof typeof CompensationTiers;
export const TIERS = Object.keys(CompensationTiers) as CompensationTier[];

export const CoachMentorReferralCommissionTypeEnum = {
  PREMIUM: 'Commission on Net Premium Revenue',
  NON_PREMIUM: 'Commission on Net Non-Premium Revenue',
  NON_PREMIUM_3RD_GEN: 'Commission on Gen 3 Coach(es) Net Non-Premium Revenue',
};
export type CommissionType = keyof typeof CoachMentorReferralCommissionTypeEnum;

export const OVERRIDE_FLAGS = [
  'premiumTotalIncomeOverridden',
  'referralTotalIncomeOverridden',
  'referralCoachTotalIncomeOverridden',
  'adjustedPayOverridden',
  'communityFundOverridden',
  'totalMentorPayOverridden',
] as const;
export type OverrideFlag = (typeof OVERRIDE_FLAGS)[number];

export const NO_OVERRIDE = {
  ...Object.fromEntries(OVERRIDE_FLAGS.map((flag) => [flag, false])),
  overriddenCompensationTier: null,
} as CompensationOverride;

/** From this day on, the pay no longer includes mentor pay, coach referral pay and the community fund. */
export const NEW_STRUCTURE_SINCE = '2023-12-01';
export const PROCESSING_FEES_SINCE = '2024-01-01';
