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
  /** An amount that is deducted from the pay. It is sent as a positive number. */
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

/** The commission that a coach gets on the revenue from another coach's athletes. The names are the other coach's. */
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

/** An adjustment of a coach's pay. A month has at most one adjustment of each type. */
export interface CoachAdjustedPay {
  adjustmentType: AdjustmentType;
  /** A number in answers, a decimal string in requests. */
  adjustedPay: number | string;
  adjustedPayNotes: string;
}

/** An administrator's overrides of a pay report. Each flag sets one line of the report to zero. */
export type CompensationOverride = Record<OverrideFlag, boolean> & {
  overriddenCompensationTier: CompensationTier | null;
};

export interface CoachPayRateRequest {
  /** The new rate in percent, as it was typed, such as "62.5". */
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
