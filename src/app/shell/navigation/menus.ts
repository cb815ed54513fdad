import { environment } from '#environment';
import { ONBOARD_LANDING_ROUTE, SINGLE_DAY_ROUTE, WEEKLY_SUMMARY_ROUTE } from '#core/constants/routes';
import type { IconName } from '#core/icons/icon-names';
import { ENTRIES, type MenuEntry } from './menu-entries';

/** The properties of the signed-in member on which the menus depend. */
export interface Viewer {
  /** Whether this is a coach in the portal. False while a coach acts as an athlete. */
  isCoach: boolean;
  actsAsAthlete: boolean;
  isSecondaryCoach: boolean;
  isOnboardIncomplete: boolean;
  hasCoach: boolean;
  gettingStartedAvailable: boolean;
}

export type GroupId = 'getting-started' | 'train' | 'race' | 'engage' | 'metrics' | 'diagnostics';

export interface MenuGroup {
  id: GroupId;
  heading: MenuEntry;
  /** Empty if the heading itself opens a page or runs an action. */
  entries: MenuEntry[];
}

/** Returns the given entries without the `false` values, which stand for entries whose condition isn't met. */
export const offered = (...entries: (MenuEntry | false)[]): MenuEntry[] => entries.filter((entry) => !!entry);

function group(id: GroupId, icon: IconName, ...entries: (MenuEntry | false)[]): MenuGroup {
  return { id, heading: { label: `sidebar.${id}`, icon }, entries: offered(...entries) };
}

export const COMMUNITY = environment.isCircleIntegrationEnabled && ENTRIES.community;

/**
 * Returns the menu entries of the training pages. On a phone, "Calendar" leads to the page of a single day, which has
 * the calendar as a strip above the day.
 */
export const trainEntries = (onPhone: boolean): MenuEntry[] => [
  ENTRIES.today,
  onPhone ? { ...ENTRIES.calendar, route: SINGLE_DAY_ROUTE } : ENTRIES.calendar,
  ENTRIES.intensities,
  ENTRIES.thresholdHistory,
];

export function sidebarGroups({ isOnboardIncomplete, hasCoach }: Viewer): MenuGroup[] {
  const groups: MenuGroup[] = [
    group('train', 'calendar-event', ...trainEntries(false)),
    { id: 'race', heading: ENTRIES.vantrix, entries: [] },
    group('engage', 'users', hasCoach ? ENTRIES.myCoach : ENTRIES.findACoach, COMMUNITY),
    group('metrics', 'chart-histogram', ENTRIES.readiness, ENTRIES.weeklyStress, ENTRIES.quellspan),
    group('diagnostics', 'dna-2', ENTRIES.genovara, ENTRIES.swimForm),
  ];
  if (!isOnboardIncomplete) return groups;
  return [
    { id: 'getting-started', heading: ENTRIES.gettingStarted, entries: [] },
    ...groups.map((locked) => ({ ...locked, heading: { ...locked.heading, disabled: true } })),
  ];
}

export function mobileSidebarGroups({ hasCoach }: Viewer, onPhone: boolean): MenuGroup[] {
  return [
    group('train', 'calendar-event', ...trainEntries(onPhone)),
    group('race', 'flag-2', ENTRIES.vantrix),
    group('engage', 'users', hasCoach ? ENTRIES.myCoach : ENTRIES.coaches),
    group('metrics', 'chart-histogram', ENTRIES.weeklyStress),
    group('diagnostics', 'dna-2', ENTRIES.genovara, ENTRIES.quellspan, ENTRIES.swimForm),
  ];
}

export const COACH_MENU: MenuEntry[] = [ENTRIES.athletes, ENTRIES.coachNotifications];

/**
 * Returns the menu entries for the member's own pages, such as the profile. A secondary coach can't open accounts,
 * compensation or the coach's profile.
 */
function ownPages({ isCoach, isSecondaryCoach, isOnboardIncomplete }: Viewer): MenuEntry[] {
  if (isCoach) return isSecondaryCoach ? [] : [ENTRIES.coachProfile, ENTRIES.compensation];
  if (isOnboardIncomplete) return [];
  const { profile, account, preferences, permissions, gear, connections } = ENTRIES;
  return offered(profile, !isSecondaryCoach && account, preferences, permissions, gear, connections);
}

export function profileMenu(viewer: Viewer): MenuEntry[] {
  const pages = ownPages(viewer);
  return offered(...pages, !viewer.isCoach && { ...ENTRIES.store, apart: pages.length > 0 }, ENTRIES.logout);
}

/**
 * Returns the profile menu of narrow windows. It includes the way back to the coach's portal, for which the narrow
 * header has no room.
 */
export function mobileProfileMenu(viewer: Viewer): MenuEntry[] {
  const pages = ownPages(viewer);
  const logout = { ...ENTRIES.logout, apart: pages.length > 0 };
  return offered(...pages, viewer.actsAsAthlete && ENTRIES.returnToCoach, logout);
}

const GROUP_PAGES: [GroupId, string[]][] = [
  ['getting-started', [ENTRIES.gettingStarted.route, ONBOARD_LANDING_ROUTE]],
  ['train', [WEEKLY_SUMMARY_ROUTE, '/training-intensities', '/threshold-history']],
  ['engage', ['/coaches']],
  ['diagnostics', ['/genetics', '/swimform', '/user/user-profile/k2v']],
  ['metrics', ['/my-metrics']],
];

/** Returns the group that has an entry for the page, or else the group for the page's part of the application. */
export function groupOf(path: string, groups: MenuGroup[]): GroupId | undefined {
  const listing = groups.find(({ entries }) => entries.some(({ route, activeOn }) => (activeOn ?? route) === path));
  return listing?.id ?? GROUP_PAGES.find(([, pages]) => pages.some((page) => path.startsWith(page)))?.[0];
}
