import { destinationOf } from './device-oauth-callback.guard';

const SITUATION = {
  korvidUrl: 'https://korvid.test',
  runQorUrl: 'https://run.test',
  vantrixURL: 'https://race.test',
  onboardingRoute: '/onboard/start',
  hasOnboarded: true,
};
const DEVICES = 'korvid.test/user/devices';
const GARMIN = 'oauth_token=t&oauth_verifier=v';

it.each([
  [DEVICES, 'state=stravaAdd', {}, DEVICES],
  [DEVICES, 'state=stravaAddRunQorOnboard', {}, 'run.test/onboard/start'],
  [DEVICES, 'state=stravaAddRunQorOnboardvantrix', {}, 'race.test/onboard/start'],
  [DEVICES, 'state=mmrAddRunQor', {}, 'run.test/user/devices'],
  [DEVICES, 'state=stravaAddVantrix', {}, 'race.test/user/devices'],
  [DEVICES, 'state=polarAddVantrixOnboard', {}, 'race.test/onboard/start'],
  [DEVICES, 'state=polarAddOnboard', {}, 'korvid.test/onboard/start'],
  [DEVICES, 'state=twentythreeandme', {}, 'korvid.test/genetics/connect'],
  [DEVICES, GARMIN, {}, DEVICES],
  [DEVICES, GARMIN, { hasOnboarded: false }, 'korvid.test/onboard/start'],
  [DEVICES, 'state=polarAddRunQorOnboard', { runQorUrl: '' }, 'korvid.test/onboard/start'],
  [DEVICES, 'state=stravaAddVantrix', { vantrixURL: '' }, DEVICES],
  ['korvid.test/onboard/connections', 'state=stravaAddOnboard&x=user/devices', {}, 'korvid.test/onboard/connections'],
  ['run.test/user/devices', `state=garminRunQor&${GARMIN}`, { hasOnboarded: false }, 'run.test/user/devices'],
  ['other.test/user/devices', 'state=stravaAddVantrix&x=korvid.test', {}, 'other.test/user/devices'],
])('sends %s?%s (%o) to %s', (page, query, changes, expected) => {
  const target = destinationOf(new URL(`https://${page}?${query}&code=a%2Fb`), { ...SITUATION, ...changes });
  expect(target.href).toBe(`https://${expected}?${query}&code=a%2Fb`);
});
