import { DefaultUrlSerializer } from '@angular/router';
import { type Grant, isNoted, noteOfStart, returnIn } from './exchange-returns';
import { stateFor } from './exchange-states';
import { PLATFORMS, vendorNamed } from './vendors';

const read = (query: string, path = '/user/devices') =>
  returnIn(new DefaultUrlSerializer().parse(`/?${query}`).queryParamMap, path);
const GARMIN = 'oauth_token=t&oauth_verifier=v';

it.each([
  [`${GARMIN}&code=c&state=stravaAdd`, '/onboard/landing-page', 1],
  [GARMIN, '/user/devices/5', 5],
  [GARMIN, '/user/devices/8', 8],
  [GARMIN, '/user/devices/4', undefined],
  ['oauth_token=t', undefined, undefined],
  ['code=c&state=stravaAdd_appshell', undefined, 4],
  ['code=c&state=fitbitAddKorvidOnboard', undefined, 17],
  ['code=c&state=mmrAddRunQor', undefined, 9],
  ['code=c&state=garminAdd', undefined, undefined],
  ['code=c', undefined, undefined],
  ['error=access_denied&state=polarAdd', undefined, 'refused'],
])('reads %s on %s as %s', (query, path, expected) => {
  const found = read(query, path);
  expect(typeof found === 'object' ? found.request.deviceId : found).toBe(expected);
});

it.each(PLATFORMS.filter(({ exchange }) => exchange.protocol === 'oauth2'))(
  'knows $name again by the state of every exchange with it',
  ({ key }) => {
    const places = ['devices', 'onboardingStep', 'dialog', 'runQorDialog'] as const;
    const found = places.map((place) => (read(`code=c&state=${stateFor(key, place)}`) as Grant).vendor.key);
    expect(found).toEqual(places.map(() => key));
  },
);

it('takes a note for the platform and the state of its start, and for an hour', () => {
  const [strava, garmin] = [read('code=c&state=stravaAdd') as Grant, read(GARMIN) as Grant];
  const note = (name: string, state: string) => noteOfStart(vendorNamed(name)!, state);
  const old = JSON.stringify({ ...JSON.parse(note('strava', 'stravaAdd')), at: Date.now() - 3_700_000 });

  expect([isNoted(note('strava', 'stravaAdd'), strava), isNoted(note('garmin', 'garminAdd'), garmin)]).toEqual([
    true,
    true,
  ]);
  const others = [null, 'null', '{', old, note('strava', 'stravaAddOnboard'), note('polar', 'stravaAdd')];
  expect(others.filter((stored) => isNoted(stored, strava))).toEqual([]);
});
