import { expect, it, vi } from 'vitest';
import type { AthleteProfile } from '#core/profile/profile.records';
import { athleteOf, athletes, updateProfile } from '../account/members.ts';
import { DANIEL, MARTA, NORA, TOM } from '../account/people.ts';
import { seasons } from '../schedule/season/seasons.ts';
import { startBackend } from '../testing.ts';

const ONBOARD = '/athletesvcs/onboard/user';
const BODY = { gender: 'f', birthDate: '04/07/1990', preferredMeasurementSystem: 'metric', height: 170, weight: 60 };

async function start() {
  const { as, context } = await startBackend();
  const nora = as(NORA.id);
  return {
    context,
    nora,
    saveBody: () => nora.payloadOf('POST', `${ONBOARD}/save-physical-attributes`, { body: BODY }),
    complete: (query = '') => nora.send('POST', `${ONBOARD}/complete-registration/${NORA.id}${query}`, {}),
    offersChecklist: async (id: number) =>
      (await as(id).payloadOf<{ athleteProfile: AthleteProfile }>('GET', '/athletesvcs/athlete/user/profile'))
        .athleteProfile.gettingStartedAvailable,
  };
}

it('counts names without a country, and measures without a birth date, as unfinished', async () => {
  const { nora, context } = await start();
  updateProfile(context.store, NORA.id, { height: 170, weight: 60, gender: 'f' });
  expect((await nora.send('GET', `${ONBOARD}/${NORA.id}/landing-page-status`)).json()).toMatchObject({
    basicInformationCompleted: false,
    physicalInformationCompleted: false,
    canBeReferredByCoach: true,
  });
});

it('completes a registration only with the physical attributes and only once, but still takes a coach', async () => {
  const { nora, context, saveBody, complete } = await start();
  const stored = () => [athleteOf(context.store, NORA.id), context.store.get(seasons, NORA.id)] as const;
  const byStatus = await nora.send('PUT', `${ONBOARD}/onboarding-status/${NORA.id}?onboardingStatus=COMPLETED`, {});
  expect([byStatus.statusCode, (await complete()).statusCode]).toEqual([400, 400]);

  await saveBody();
  await complete();
  const first = stored();
  expect(first[1]!.plannedUntil >= '2026-11-08').toBe(true);
  expect((await complete(`?coachId=${DANIEL.id}`)).statusCode).toBe(200);
  expect(stored()).toEqual([{ ...first[0], coachId: DANIEL.id }, first[1]]);
});

it('offers the checklist for four weeks after the registration', async () => {
  const { context, saveBody, complete, offersChecklist } = await start();
  await saveBody();
  await complete();
  const today = vi.spyOn(context, 'today').mockReturnValue('2026-06-09');
  expect(await offersChecklist(NORA.id)).toBe(true);
  today.mockReturnValue('2026-06-10');
  expect([await offersChecklist(NORA.id), await offersChecklist(TOM.id)]).toEqual([false, true]);
});

it('ends the checklist with its last entry, for good', async () => {
  const { context, offersChecklist } = await start();
  const { store } = context;
  updateProfile(store, MARTA.id, { gettingStartedAvailable: true, isEmailConfirmed: false });
  expect(await offersChecklist(MARTA.id)).toBe(true);
  updateProfile(store, MARTA.id, { isEmailConfirmed: true });
  expect(await offersChecklist(MARTA.id)).toBe(false);
  store.put(athletes, { ...athleteOf(store, MARTA.id), connections: [] });
  expect(await offersChecklist(MARTA.id)).toBe(false);
});
