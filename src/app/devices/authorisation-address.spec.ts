import { authorisationAddress } from './authorisation-address';
import { stateToSend } from './exchange-states';

const SITES = { callback: 'https://web', own: 'https://own', vantrix: 'https://race', garminPage: 'https://g' };
const START = {
  client_id: 'c',
  unauthorizedToken: 't',
  stravaUrl: 'https://v',
  mapMyRideUrl: 'https://v',
  corosUrl: 'https://v',
  polarUrl: 'https://v?state=polarAdd&a=1',
  wahooUrl: 'https://v?a=1',
  fitbitUrl: 'https://v?a=1',
};
const CLIENT = 'client_id=c&response_type=code';

it.each([
  [
    'strava',
    `v?${CLIENT}&approval_prompt=auto&scope=activity:read_all,profile:read_all&state=S_appshell&redirect_uri=https://web/day`,
  ],
  ['garmin', 'g?oauth_callback=https://web/day&state=S_appshell&oauth_token=t'],
  ['polar', 'v?state=S_appshell&a=1'],
  ['mapmyride', `v?${CLIENT}&redirect_uri=https://web/day&state=mmrAdd`],
  ['wahoo', `v?a=1&${CLIENT}&redirect_uri=https://race/user/devices&state=S`],
  ['fitbit', 'v?a=1&state=S'],
  ['coros', `v?${CLIENT}&state=S&redirect_uri=https://web/day`],
] as const)('leads from the phone app to %s, and back to the page without its query', (key, expected) => {
  const departure = { state: stateToSend(key, 'S', true), inApp: true, route: '/day?day=1&code=x' };
  expect(decodeURIComponent(authorisationAddress(key, START, departure, SITES)!)).toBe(`https://${expected}`);
});

it.each([
  ['garminhealth', false, 'https://own/user/devices/5'],
  ['garmintraining', true, 'https://web/user/devices/8'],
] as const)('has %s (in the app: %s) return to %s', (key, inApp, callback) => {
  expect(authorisationAddress(key, START, { state: 'S', inApp }, SITES)).toContain(encodeURIComponent(callback));
});

it('gives no address when the back end has left a part out', () => {
  const departure = { state: 'S', inApp: false };
  expect(authorisationAddress('suunto', START, departure, SITES)).toBeUndefined();
  expect(authorisationAddress('garmin', {}, departure, SITES)).toBeUndefined();
});
