import { DAILY_WORKOUT_ROUTE, SINGLE_DAY_ROUTE, WEEKLY_SUMMARY_ROUTE } from '#core/constants/routes';
import { buildMenuOptions } from '../footer-menu/footer-menus';
import { ENTRIES, isLinkActive, type MenuEntry } from './menu-entries';
import { groupOf, mobileSidebarGroups, profileMenu, sidebarGroups, type Viewer } from './menus';

const ATHLETE: Viewer = {
  isCoach: false,
  actsAsAthlete: false,
  isSecondaryCoach: false,
  isOnboardIncomplete: false,
  hasCoach: true,
  gettingStartedAvailable: false,
};
const names = (entries: MenuEntry[]) =>
  entries.map(({ label, disabled }) => label.replace('sidebar.', '') + (disabled ? '(off)' : '')).join(' ');

it.each<[Partial<Viewer>, string]>([
  [{}, 'profile account preferences permissions gear connections store logout'],
  [{ actsAsAthlete: true, isSecondaryCoach: true }, 'profile preferences permissions gear connections store logout'],
  [{ isOnboardIncomplete: true }, 'store logout'],
  [{ isCoach: true }, 'myProfile compensation logout'],
  [{ isCoach: true, isSecondaryCoach: true }, 'logout'],
])('fills the profile menu for %j', (viewer, expected) => {
  expect(names(profileMenu({ ...ATHLETE, ...viewer }))).toBe(expected);
});

it.each<[Partial<Viewer>, boolean, number | undefined, string]>([
  [{}, false, 0, 'settings myCoach korvidCommunity Notifications'],
  [{ actsAsAthlete: true }, false, undefined, 'settings myCoach korvidCommunity returnToCoachDashboard'],
  [
    { hasCoach: false, isOnboardIncomplete: true, gettingStartedAvailable: true },
    true,
    undefined,
    'gettingStarted settings(off) findACoach(off) korvidCommunity(off) logout',
  ],
])('fills the footer’s user menu for %j', (viewer, locked, unread, expected) => {
  expect(names(buildMenuOptions({ ...ATHLETE, ...viewer }, locked, unread).user)).toBe(expected);
});

it.each([
  [SINGLE_DAY_ROUTE, undefined, undefined],
  [DAILY_WORKOUT_ROUTE, 'train', 'train'],
  ['/coaches/coach-profile', 'engage', 'engage'],
  ['/my-metrics/qvx', 'metrics', 'diagnostics'],
  ['/user/user-profile/k2v', 'diagnostics', 'diagnostics'],
  ['/user/devices', undefined, undefined],
])('finds the group of %s', (path, wide, narrow) => {
  expect([groupOf(path, sidebarGroups(ATHLETE)), groupOf(path, mobileSidebarGroups(ATHLETE, false))]).toEqual([
    wide,
    narrow,
  ]);
});

it.each<[keyof typeof ENTRIES, string, boolean]>([
  ['calendar', WEEKLY_SUMMARY_ROUTE, true],
  ['calendar', DAILY_WORKOUT_ROUTE, false],
  ['genovara', '/genetics/navigator', true],
  ['coachNotifications', '/coach', true],
  ['athletes', '/coach', false],
])('marks %s on %s: %s', (name, path, expected) => {
  expect(isLinkActive(ENTRIES[name], path)).toBe(expected);
});
