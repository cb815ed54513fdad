import { NEW_STRUCTURE_SINCE, type OverrideFlag, TIERS } from '#coach/compensation-terms';
import type { CoachCompensationSummary, CompensationAthleteDetail } from '#coach/compensation.records';
import type { Day } from '#core/time/days';
import { fullNameOf } from '../account/members.ts';
import { coachOf } from '../coaching/coaches.ts';
import type { Context } from '../kit/context.ts';
import type { Store } from '../kit/store.ts';
import { coachMonthOf, type CoachTie, coachTies, monthOf, ratesIn } from './ledger.ts';
import { type Payment, paymentsIn, shareOf, sumOf } from './payments.ts';

const PERCENT = { firstTier: 50, perTier: 5, assigned: 40, commission: 10, fund: 1, generations: [5, 2] } as const;
const ATHLETES_PER_TIER = 5;

const dollars = (cents: number) => cents / 100;
const isPremium = ({ level }: Payment) => level === 'Premium';

function rowOf(store: Store, payment: Payment, percent: number, rateOverridden: boolean): CompensationAthleteDetail {
  const { athleteId, day, product, level, supplementalLevelId, broughtBy, gross, fee, net } = payment;
  return {
    memberId: athleteId,
    transactionDate: `${day}T12:00:00`,
    fullName: fullNameOf(store, athleteId),
    subscriptionLevelType: product,
    subscriptionLevel: level,
    supplementalSubscriptionLevelId: supplementalLevelId ?? null,
    source: broughtBy ? 'Coach' : product,
    subscriptionAmount: dollars(gross),
    processingFee: dollars(fee),
    netRevenue: dollars(net),
    revenuePercentage: percent,
    rateOverridden,
    income: dollars(shareOf(net, percent)),
  };
}

function groupOf(store: Store, payments: Payment[], usual: number, rates?: Map<number, number | undefined>) {
  const ownRate = ({ athleteId }: Payment) => rates?.get(athleteId);
  const cents = sumOf(payments, (payment) => shareOf(payment.net, ownRate(payment) ?? usual));
  const summary = {
    noOfAthletes: payments.length,
    revenue: dollars(sumOf(payments, ({ net }) => net)),
    revenuePercentage: usual,
    income: dollars(cents),
    athleteDetails: payments.map((each) => rowOf(store, each, ownRate(each) ?? usual, ownRate(each) !== undefined)),
  };
  return { cents, summary };
}

/**
 * Calculates a commission on the revenue of other coaches. Returns two rows for each coach: the revenue from Premium
 * athletes, and that from all other athletes.
 */
function generationOf(store: Store, ties: CoachTie[], payments: Payment[], percent: number) {
  const rows = ties.flatMap(({ coachId, since }) => {
    const { firstName, lastName } = coachOf(store, coachId);
    const own = payments.filter((payment) => (payment.coachId ?? payment.broughtBy) === coachId);
    return (['PREMIUM', 'NON_PREMIUM'] as const).map((revenueType) => {
      const net = sumOf(own, (payment) => (isPremium(payment) === (revenueType === 'PREMIUM') ? payment.net : 0));
      const cents = shareOf(net, percent);
      const amounts = { revenuePercentage: percent, revenue: dollars(net), income: dollars(cents) };
      return { cents, since, commission: { firstName, lastName, revenueType, ...amounts } };
    });
  });
  return { count: ties.length, cents: sumOf(rows, ({ cents }) => cents), rows };
}
type Generation = ReturnType<typeof generationOf>;

const menteesOf = ({ count, rows }: Generation) => ({
  noOfMentees: count,
  menteeDetails: rows.map(({ commission, since }) => ({ ...commission, mentorshipAssignedDate: since })),
});

const broughtCoachesOf = ({ count, rows }: Generation) => ({
  noOfBroughtCoaches: count,
  broughtCoachDetails: rows.map(({ commission, since }) => ({ ...commission, dateBrought: since })),
});

export function reportOf(
  context: Context,
  coachId: number,
  month: Day,
  asNewStructure: boolean,
): CoachCompensationSummary {
  const { store } = context;
  const { adjustments, override, paymentProcessed } = coachMonthOf(store, coachId, month);
  const isLegacy = month < NEW_STRUCTURE_SINCE && !asNewStructure;
  const payments = paymentsIn(context, month);
  const rates = ratesIn(store, coachId, month);

  const coached = payments.filter((payment) => payment.coachId === coachId && isPremium(payment));
  const own = coached.filter(({ broughtBy }) => broughtBy === coachId);
  const assigned = (product: string) => coached.filter((each) => !own.includes(each) && each.product === product);
  const referred = payments.filter((payment) => payment.broughtBy === coachId && !coached.includes(payment));
  const earnedTier = Math.min(Math.ceil(own.length / ATHLETES_PER_TIER) || 1, TIERS.length);
  const tier = override.overriddenCompensationTier
    ? TIERS.indexOf(override.overriddenCompensationTier) + 1
    : earnedTier;

  const byCoach = groupOf(store, own, PERCENT.firstTier + (tier - 1) * PERCENT.perTier, rates);
  const byKorvid = groupOf(store, assigned('Korvid'), PERCENT.assigned, rates);
  const byRunQor = groupOf(store, assigned('RunQor'), PERCENT.assigned, rates);
  const premium = groupOf(store, referred.filter(isPremium), PERCENT.commission);
  const nonPremium = groupOf(
    store,
    referred.filter((payment) => !isPremium(payment)),
    PERCENT.commission,
  );

  function generations(kind: CoachTie['kind']): [Generation, Generation] {
    const tiedTo = (id: number) =>
      store.ownedBy(coachTies, id).filter((tie) => isLegacy && tie.kind === kind && monthOf(tie.since) <= month);
    const first = tiedTo(coachId);
    const second = first.flatMap((tie) => tiedTo(tie.coachId));
    return [
      generationOf(store, first, payments, PERCENT.generations[0]),
      generationOf(store, second, payments, PERCENT.generations[1]),
    ];
  }
  const [mentees, brought] = [generations('mentee'), generations('brought')];

  const line = (flag: OverrideFlag, parts: { cents: number }[]) =>
    override[flag] ? 0 : sumOf(parts, ({ cents }) => cents);
  const coachPay = line('premiumTotalIncomeOverridden', [byCoach, byKorvid, byRunQor]);
  const commission = line('referralTotalIncomeOverridden', [premium, nonPremium]);
  const mentorPay = line('totalMentorPayOverridden', mentees);
  const referralPay = line('referralCoachTotalIncomeOverridden', brought);
  const fund = line('communityFundOverridden', isLegacy ? [{ cents: shareOf(coachPay, PERCENT.fund) }] : []);
  const adjusted = line('adjustedPayOverridden', adjustments);

  return {
    currencyCode: 'USD',
    paymentProcessed,
    compensationOverride: override,
    premiumTotalIncome: dollars(coachPay),
    referralTotalIncome: dollars(commission),
    totalMentorPay: dollars(mentorPay),
    referralCoachTotalIncome: dollars(referralPay),
    communityFund: dollars(fund),
    totalAdjustedPay: dollars(adjusted),
    totalIncome: dollars(coachPay + commission + mentorPay + referralPay - fund + adjusted),
    adjustedPay: adjustments.map(({ type, cents, notes }) => ({
      adjustmentType: type,
      adjustedPay: dollars(cents),
      adjustedPayNotes: notes,
    })),
    coachBroughtPremiumAthletesSummary: byCoach.summary,
    korvidBroughtPremiumAthletesSummary: byKorvid.summary,
    runQorBroughtPremiumAthletesSummary: byRunQor.summary,
    premiumReferralAthletesSummary: premium.summary,
    nonPremiumReferralAthletesSummary: nonPremium.summary,
    mentorPayFirstGenerationMenteeSummary: menteesOf(mentees[0]),
    mentorPaySecondGenerationMenteeSummary: menteesOf(mentees[1]),
    referralCoachFirstGenerationSummary: broughtCoachesOf(brought[0]),
    referralSecondGenerationCoachSummary: broughtCoachesOf(brought[1]),
  };
}
