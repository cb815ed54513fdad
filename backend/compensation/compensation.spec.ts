import { expect, it } from 'vitest';
import type { CoachCompensationSummary } from '#coach/compensation.records';
import { FURTHER_ATHLETES, HELEN } from '../account/further-people.ts';
import { athleteOf, athletes } from '../account/members.ts';
import { ADMIN, DANIEL, INES, MARTA, NORA, SAM } from '../account/people.ts';
import { type Subscription, subscriptionOf, subscriptions } from '../account/subscriptions.ts';
import { startBackend } from '../testing.ts';
import { isFrozen } from './ledger.ts';

const PATH = '/athletesvcs/coach/compensation';
const ADJUSTMENT = { coachId: DANIEL.id, compensationMonth: '13052026', adjustedPay: '10.1', adjustmentType: 'OTHER' };
const RATE = { coachId: DANIEL.id, memberId: MARTA.id, compensationDate: '2026-05-13', rate: '12.5' };

/**
 * Starts a back end in which only the given athletes pay. Unless changed, each was brought by Daniel, and pays for
 * Premium on the third of each month.
 */
async function withPayers(payers: Record<number, Partial<Subscription>>) {
  const backend = await startBackend();
  const { store } = backend.context;
  for (const each of store.all(subscriptions)) store.put(subscriptions, { ...each, status: 'IN_TRAIL' });
  for (const [id, changes] of Object.entries(payers)) {
    const start = '2023-01-03';
    store.put(subscriptions, {
      ...subscriptionOf(store, Number(id)),
      ...{ product: 'Korvid', level: 'Premium', status: 'ACTIVE', start, supplementalLevelId: undefined },
      ...{ broughtBy: DANIEL.id, coached: { way: 'referral', since: start } },
      ...changes,
    } as Subscription);
  }
  const report = (month: string) =>
    backend.as(DANIEL.id).payloadOf<CoachCompensationSummary>('GET', `${PATH}/${DANIEL.id}?compensationMonth=${month}`);
  const change = (path: string, body: object) => backend.as(ADMIN.id).payloadOf('POST', `${PATH}/${path}`, body);
  return { ...backend, report, change };
}

// The net revenue is 241.48: 249.00 minus fees of 7.52.
it.each<[string, Partial<Subscription>, string, number, number]>([
  ['brought by the coach', {}, '13052026', 120.74, 0],
  ['brought by the service', { broughtBy: undefined }, '13052026', 96.59, 0],
  ['on another level', { level: 'Complete' }, '13052026', 0, 9.58],
  ['before the fees', {}, '31122023', 124.5, 0],
  ['whose day is still to come', { start: '2023-01-14' }, '13052026', 0, 0],
  ['who has left', { status: 'CANCELLED', end: '2026-05-02' }, '13052026', 0, 0],
  ['who has not begun', { start: '2026-05-01' }, '13042026', 0, 0],
])('pays for an athlete %s', async (_, changes, month, premiumTotalIncome, referralTotalIncome) => {
  const { context, report } = await withPayers({ [MARTA.id]: changes });
  context.now = () => new Date('2026-05-13T20:00Z');
  expect(await report(month)).toMatchObject({ premiumTotalIncome, referralTotalIncome });
});

it('leaves paid months alone when the athlete changes the coach, and knows on the way back who brought them', async () => {
  const coached = { way: 'referral', since: '2023-01-03' } as const;
  const { as, context, report } = await withPayers({
    [SAM.id]: { coached },
    [NORA.id]: { level: 'Complete', coached: undefined },
  });
  const { store } = context;
  store.put(athletes, { ...athleteOf(store, SAM.id), coachId: DANIEL.id });
  const before = await report('13052026');
  expect(before).toMatchObject({ premiumTotalIncome: 120.74, referralTotalIncome: 9.58 });

  const user = '/athletesvcs/onboard/user/save-referring-coach';
  await as(SAM.id).payloadOf('POST', user, { referringCoachId: HELEN.id });
  expect([await report('13052026'), subscriptionOf(store, SAM.id).broughtBy]).toEqual([before, HELEN.id]);
  for (const { id } of [SAM, NORA]) {
    await as(id).payloadOf('POST', '/athletesvcs/athlete/user/assigncoach', { coachId: DANIEL.id });
    expect([await report('13052026'), subscriptionOf(store, id).broughtBy]).toEqual([before, DANIEL.id]);
  }
});

it('raises the tier with the sixth athlete, unless one is forced', async () => {
  const { report, change } = await withPayers(
    Object.fromEntries(FURTHER_ATHLETES.slice(0, 6).map(({ id }) => [id, {}])),
  );
  expect((await report('13052026')).coachBroughtPremiumAthletesSummary).toMatchObject({
    revenuePercentage: 55,
    income: 796.86,
  });
  await change('override', {
    ...RATE,
    overriddenCompensationTier: 'COACH_BROUGHT_PAY_TIER_5',
    adjustedPayOverridden: true,
  });
  expect(await report('13052026')).toMatchObject({ totalAdjustedPay: 0, totalIncome: 1014.24 });
});

it('has mentor pay, referral pay and the fund in the legacy structure alone', async () => {
  const { as } = await startBackend();
  const report = (query: string) =>
    as(DANIEL.id).payloadOf<CoachCompensationSummary>('GET', `${PATH}/${DANIEL.id}?compensationMonth=${query}`);
  const legacy = await report('30112023');
  expect(legacy).toMatchObject({ totalMentorPay: 6.93, referralCoachTotalIncome: 4.95 });
  expect(legacy.communityFund).toBeCloseTo(legacy.premiumTotalIncome / 100, 1);
  for (const query of ['01122023', '30112023&useNewCompensationStructure=true']) {
    expect(await report(query)).toMatchObject({ totalMentorPay: 0, referralCoachTotalIncome: 0, communityFund: 0 });
  }
});

it('keeps a rate from its month on, and one adjustment of each type', async () => {
  const { report, change } = await withPayers({ [MARTA.id]: {} });
  await change('athlete-rates', [RATE]);
  await change('adjusted-pay', ADJUSTMENT);
  await change('adjusted-pay', { ...ADJUSTMENT, adjustedPay: '-0.2' });
  expect(await report('13052026')).toMatchObject({ premiumTotalIncome: 30.19, totalIncome: 179.99 });
  expect(await report('13042026')).toMatchObject({ premiumTotalIncome: 120.74 });
  await change('athlete-rates-set-to-default', [{ ...RATE, rate: '' }]);
  expect(await report('13052026')).toMatchObject({ premiumTotalIncome: 120.74 });
});

it('marks one month as paid, and takes that back', async () => {
  const { report, change } = await withPayers({});
  const mark = (isPaid: boolean) =>
    change(`payment-processed/${DANIEL.id}?compensationDate=2026-04-13&paymentProcessed=${isPaid}`, {});
  await mark(true);
  expect(await report('01042026')).toMatchObject({ paymentProcessed: true });
  expect(await report('13052026')).toMatchObject({ paymentProcessed: false });
  await mark(false);
  expect(await report('01042026')).toMatchObject({ paymentProcessed: false });
});

it('freezes a month on the tenth of the next', () => {
  expect(['2026-01-09', '2026-01-10'].map((today) => isFrozen('2025-12-01', today))).toEqual([false, true]);
});

it('lets a coach read the own report alone, and only the administrator change one', async () => {
  const { as } = await startBackend();
  const cases: [caller: number, path: string, body: object | undefined, status: number][] = [
    [HELEN.id, `${DANIEL.id}?compensationMonth=13052026`, undefined, 403],
    [INES.id, `${INES.id}?compensationMonth=13052026`, undefined, 403],
    [ADMIN.id, `${DANIEL.id}?compensationMonth=13052026`, undefined, 200],
    [DANIEL.id, `${DANIEL.id}?compensationMonth=01062026`, undefined, 400],
    [DANIEL.id, 'adjusted-pay', ADJUSTMENT, 403],
    [DANIEL.id, 'athlete-rates', [RATE], 403],
    [ADMIN.id, 'adjusted-pay', { ...ADJUSTMENT, adjustedPay: 'NaN' }, 400],
    [ADMIN.id, 'adjusted-pay', { ...ADJUSTMENT, adjustmentType: 'GIFT' }, 400],
    [ADMIN.id, 'adjusted-pay', { ...ADJUSTMENT, compensationMonth: '13042026' }, 409],
    [ADMIN.id, 'athlete-rates', [{ ...RATE, rate: '101' }], 400],
    [ADMIN.id, 'athlete-rates', [{ ...RATE, memberId: SAM.id }], 400],
    [ADMIN.id, 'athlete-rates', [{ ...RATE, compensationDate: '2026-04-13' }], 409],
    [ADMIN.id, 'override', { ...RATE, overriddenCompensationTier: 'TIER_9' }, 400],
  ];
  for (const [caller, path, body, status] of cases) {
    const { statusCode } = await as(caller).send(body ? 'POST' : 'GET', `${PATH}/${path}`, body);
    expect([caller, path, body, statusCode]).toEqual([caller, path, body, status]);
  }
  const elsewhere = await as(ADMIN.id).send('POST', '/athletesvcs/athlete/coach/proxylogin', { athleteId: MARTA.id });
  expect(elsewhere.statusCode).toBe(403);
});
