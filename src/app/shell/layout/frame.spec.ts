import { frameFor, type Situation } from './frame';

const PIECES = ['sidebar', 'coachSidebar', 'header', 'settingsHeader', 'footerMenu'] as const;
const DAY: Situation = { path: '/day', flags: { mobileUx: true }, signedIn: true, coach: false, narrow: false };
const WIDE = ['sidebar', 'header'];
const bare = { nosidebar: true, mobileUx: true };

it.each<[string, Partial<Situation>, boolean, string[]]>([
  ['an athlete on a wide screen', {}, false, WIDE],
  ['an athlete on a phone', { narrow: true }, false, ['footerMenu']],
  ['a widened window that began as a phone', {}, true, ['footerMenu']],
  ['the same on a page without a phone frame', { flags: {} }, true, WIDE],
  ['a coach', { coach: true }, false, ['coachSidebar', 'header']],
  ['a coach on a phone', { coach: true, narrow: true }, false, ['coachSidebar', 'header']],
  [
    'settings on a phone',
    { path: '/user/devices', flags: {}, narrow: true },
    false,
    ['sidebar', 'settingsHeader', 'footerMenu'],
  ],
  ['the checklist on a phone', { path: '/onboard/landing-page', flags: bare, narrow: true }, false, ['footerMenu']],
  ['the checklist on a wide screen', { path: '/onboard/getting-started', flags: bare }, false, WIDE],
  ['a visitor at the checklist', { path: '/onboard/getting-started', flags: bare, signedIn: false }, false, []],
  ['a page without navigation', { flags: bare }, false, []],
])('frames %s', (_name, situation, startedInMobile, expected) => {
  const frame = frameFor({ ...DAY, ...situation }, startedInMobile);
  expect(PIECES.filter((piece) => frame[piece])).toEqual(expected);
});
