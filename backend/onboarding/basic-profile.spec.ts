import { expect, it } from 'vitest';
import { accountOf, accounts, athleteOf } from '../account/members.ts';
import { NORA, TOM } from '../account/people.ts';
import { startBackend } from '../testing.ts';

const INFO = { firstName: ' Kim', lastName: 'Lee', city: 'Freiburg', country: 'DE', euConsentAgreed: 1 };
const BODY = { gender: 'f', birthDate: '04/07/1990', preferredMeasurementSystem: 'metric', height: 170, weight: 60.5 };
const FORMS = {
  'basic-info': INFO,
  'physical-attributes': BODY,
  'basic-profile': { ...INFO, ...BODY, paymentDetails: { country: 'DE' } },
};

async function start() {
  const { as, context } = await startBackend();
  const { store } = context;
  const account = accountOf(store, NORA.id);
  store.put(accounts, { ...account, euConsentAgreed: 0 });
  return {
    stored: () => ({ ...athleteOf(store, NORA.id), account: accountOf(store, NORA.id) }),
    security: () => as(NORA.id).payloadOf('GET', '/athletesvcs/member/security'),
    save: (step: keyof typeof FORMS, changes = {}) =>
      as(NORA.id).send('POST', `/athletesvcs/onboard/user/save-${step}`, { body: { ...FORMS[step], ...changes } }),
  };
}

it('keeps both steps, in either order, and finds the home by its name', async () => {
  const { save, stored } = await start();
  await save('physical-attributes', { preferredMeasurementSystem: 'standard', height: 67, weight: 133 });
  await save('basic-info', { defaultLanguageCode: 'de' });
  expect(stored()).toMatchObject({
    account: { euConsentAgreed: 1 },
    home: { countryCode: 'DE', latitude: expect.closeTo(48, 0) },
    profile: { firstName: 'Kim', defaultLanguageCode: 'de', dob: '04/07/1990', prefDateFormat: 'MM/DD/YYYY' },
  });
  await save('physical-attributes');
  expect(stored().profile).toMatchObject({ dob: '07/04/1990', weight: 60.5, measurementSystem: 'metric' });
});

it('converts what the form does not ask for when the units change', async () => {
  const { as, context } = await startBackend();
  await as(TOM.id).payloadOf('POST', '/athletesvcs/onboard/user/save-physical-attributes', { body: BODY });
  expect(athleteOf(context.store, TOM.id).profile).toMatchObject({ weight: 60.5, bikes: [{ bikeWeight: 9.8 }] });
});

it('asks no consent of a member outside the EU, and records none', async () => {
  const { save, security, stored } = await start();
  expect(await security()).toEqual({ euConsentAgreed: 0 });
  await save('basic-info', { country: 'US', euConsentAgreed: 0 });
  expect(await security()).toEqual({ euConsentAgreed: 1 });
  expect(stored().account.euConsentAgreed).toBe(0);
});

it.each([
  ['basic-info', { lastName: '  ' }],
  ['basic-info', { country: 'ZZ' }],
  ['basic-info', { euConsentAgreed: 0 }],
  ['physical-attributes', { birthDate: '14/05/2010' }],
  ['physical-attributes', { birthDate: '13/05/1925' }],
  ['physical-attributes', { height: 121 }],
  ['physical-attributes', { weight: 204.5 }],
  ['physical-attributes', { preferredMeasurementSystem: 'standard' }],
  ['physical-attributes', { gender: '' }],
  ['basic-profile', { weight: 'abc' }],
  ['basic-profile', { euConsentAgreed: 0 }],
] as const)('refuses %s with %o, and stores nothing', async (step, changes) => {
  const { save, stored } = await start();
  const before = stored();
  expect((await save(step, changes)).statusCode).toBe(400);
  expect(stored()).toEqual(before);
  expect((await save(step)).statusCode).toBe(200);
});
