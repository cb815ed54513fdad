import { expect, it } from 'vitest';
import { athleteOf } from '../account/members.ts';
import { DANIEL, MARTA, NORA } from '../account/people.ts';
import { startBackend } from '../testing.ts';

const ONBOARD = '/athletesvcs/onboard/user';

it('leads a visitor from registering to an athlete with thresholds and a coach', async () => {
  const { server, as, context, mails } = await startBackend();
  const register = (email: string, password: string) =>
    server.inject({ method: 'POST', url: `${ONBOARD}/register`, payload: { body: { email, password } } });
  expect((await register(MARTA.email, 'Chosen-123')).statusCode).toBe(409);
  expect((await register('kim@example.com', 'weak')).statusCode).toBe(400);
  const id: number = (await register('kim@example.com', 'Chosen-123')).json().body.response.newlyGeneratedId;
  expect(mails.map(({ to }) => to)).toEqual(['kim@example.com']);

  const kim = as(id);
  const post = (path: string, body = {}) => kim.payloadOf('POST', `${ONBOARD}/${path}`, { body });
  const status = async () => (await kim.send('GET', `${ONBOARD}/${id}/landing-page-status`)).json();
  await post('save-basic-info', { firstName: 'Kim', lastName: 'Lee', country: 'NO' });
  expect(await status()).toMatchObject({
    onboardingStatus: 'REGISTRATION',
    country: 'NO',
    basicInformationCompleted: true,
    physicalInformationCompleted: false,
  });

  await post('save-physical-attributes', {
    height: 170,
    weight: 60,
    gender: 'F',
    birthDate: '04/07/1990',
    preferredMeasurementSystem: 'metric',
  });
  await post('complete-basic-profile', { memberId: id });
  await post('saveswim', { swimDistance: '100 meters', thresholdValue: '1:44' });
  expect(await status()).toMatchObject({ onboardingStatus: 'BASIC_PROFILE', swimQorScore: 67, runQorScore: null });
  expect(athleteOf(context.store, id).thresholds).toBeUndefined();

  await post(`complete-registration/${id}?coachId=${DANIEL.id}`);
  expect(athleteOf(context.store, id)).toMatchObject({
    coachId: DANIEL.id,
    thresholds: { swimSecondsPer100m: 104, runSecondsPerKm: 390 },
    profile: { firstName: 'Kim', dob: '07/04/1990', gender: 'f', onboardingStatus: 'complete' },
  });
});

it.each([
  ['Daniel-Okafor', DANIEL.id],
  ['walter-kern', undefined],
])('gives who signs up by the link of %s the coach %s', async (coachOnBoardRelativeUrl, coachId) => {
  const { server, context } = await startBackend();
  const payload = { email: 'kim@example.com', password: 'Chosen-123', coachOnBoardRelativeUrl };
  const answer = await server.inject({ method: 'POST', url: `${ONBOARD}/register`, payload });
  expect(athleteOf(context.store, answer.json().body.response.newlyGeneratedId).coachId).toBe(coachId);
});

it('takes the member of a performance from the token, not from the e-mail address', async () => {
  const { server, as, context } = await startBackend();
  const payload = { body: { email: MARTA.email, bikeDistance: 'manual', thresholdValue: 99 } };
  expect((await server.inject({ method: 'POST', url: `${ONBOARD}/savebike`, payload })).statusCode).toBe(401);
  await as(NORA.id).payloadOf('POST', `${ONBOARD}/savebike`, payload);
  expect([MARTA, NORA].map(({ id }) => athleteOf(context.store, id).profile.bikeFtp)).toEqual([228, 99]);
});
