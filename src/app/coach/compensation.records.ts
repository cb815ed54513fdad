import type { Id } from '#core/ids';
import type { AdjustmentType, CommissionType, CompensationTier, OverrideFlag } from './compensation-terms.ts';

/** A coach's pay for one month. The back end calculates all amounts. */
export interface CoachCompensationSummary {
  currencyCode: string;
  paymentProcessed: boolean;
  compensationOverride?: CompensationOverride | null;

  premiumTotalIncome: number;
  referralTotalIncome: number;
  totalMentorPay: number;
  referralCoachTotalIncome: number;
  /** A deduction, sent as a positive amount. */
  communityFund: number;
  totalAdjustedPay: number;
  totalIncome: number;

  adjustedPay?: CoachAdjustedPay[] | null;
  coachBroughtPremiumAthletesSummary?: CompensationAthleteSummary;
  korvidBroughtPremiumAthletesSummary?: CompensationAthleteSummary;
  runQorBroughtPremiumAthletesSummary?: CompensationAthleteSummary;
  premiumReferralAthletesSummary?: CompensationAthleteSummary;
  nonPremiumReferralAthletesSummary?: CompensationAthleteSummary;
  mentorPayFirstGenerationMenteeSummary?: CompensationMenteeSummary;
  mentorPaySecondGenerationMenteeSummary?: CompensationMenteeSummary;
  referralCoachFirstGenerationSummary?: CompensationReferralCoachSummary;
  referralSecondGenerationCoachSummary?: CompensationReferralCoachSummary;
}

export interface CompensationAthleteSummary {
  noOfAthletes: number;
  revenue: number;
  revenuePercentage: number;
  income: number;
  athleteDetails?: CompensationAthleteDetail[] | null;
}

export interface CompensationAthleteDetail {
  memberId: Id;
  transactionDate?: string;
  fullName: string;
  subscriptionLevelType: string;
  subscriptionLevel: string;
  supplementalSubscriptionLevelId?: Id | null;
  source: string;
  memo?: string;
  promoCode?: string;
  subscriptionAmount: number;
  processingFee?: number;
  netRevenue?: number;
  revenuePercentage: number;
  rateOverridden: boolean;
  income: number;
}

/** Another coach, and the commission on the revenue from that coach's athletes. */
export interface CoachCommission {
  firstName: string;
  lastName: string;
  revenuePercentage: number;
  revenueType: CommissionType;
  revenue: number;
  income: number;
}

export type CompensationMenteeDetail = CoachCommission & { mentorshipAssignedDate?: string };
export type CompensationReferralCoachDetail = CoachCommission & { dateBrought?: string };

export interface CompensationMenteeSummary {
  noOfMentees: number;
  menteeDetails?: CompensationMenteeDetail[] | null;
}

export interface CompensationReferralCoachSummary {
  noOfBroughtCoaches: number;
  broughtCoachDetails?: CompensationReferralCoachDetail[] | null;
}

/** An adjustment of the pay. A month has at most one of each type. */
export interface CoachAdjustedPay {
  adjustmentType: AdjustmentType;
  /** A number in answers, a decimal string in requests. */
  adjustedPay: number | string;
  adjustedPayNotes: string;
}

/** The administrator's overrides. Each flag sets one line of the report to zero. */
export type CompensationOverride = Record<OverrideFlag, boolean> & {
  overriddenCompensationTier: CompensationTier | null;
};

export interface CoachPayRateRequest {
  /** In percent, as typed. */
  rate: string;
  selectedAthletes: Id[];
  setToDefault: boolean;
}

export interface CoachPayRateChange {
  coachId: number;
  memberId: Id;
  compensationDate: string;
  rate: string;
}

export interface CompensationFrozenStatus {
  frozen: boolean;
}
