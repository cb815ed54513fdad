import { ONBOARD_LANDING_ROUTE } from '#core/constants/routes';
import type { IconName } from '#core/icons/icon-names';
import { ENTRIES, type MenuEntry } from '../navigation/menu-entries';
import { COMMUNITY, offered, trainEntries, type Viewer } from '../navigation/menus';

export type FooterOption = 'train' | 'race' | 'track' | 'user';

export const FOOTER_OPTIONS: { option: FooterOption; icon: IconName }[] = [
  { option: 'train', icon: 'calendar-event' },
  { option: 'race', icon: 'flag-2' },
  { option: 'track', icon: 'chart-histogram' },
  { option: 'user', icon: 'user' },
];

const OPTION_PAGES: [FooterOption, RegExp][] = [
  ['train', /^\/(season-planner|training-intensities|threshold-history|assessments)/],
  ['track', /^\/(my-metrics|genetics|swimform)/],
  ['user', /^\/(user|coaches|onboard)/],
];

export const optionOf = (path: string) => OPTION_PAGES.find(([, pages]) => pages.test(path))?.[0];

/**
 * Whether the menus are locked: on the page with the onboarding checklist, until the member has completed onboarding.
 */
export const isLocked = (viewer: Viewer, path: string) => viewer.isOnboardIncomplete && path === ONBOARD_LANDING_ROUTE;

/**
 * Returns the entries of each menu. `unread` is the number of unread notes. If it is undefined, there are no notes at
 * all, and the entry for notifications is omitted.
 */
export function buildMenuOptions(viewer: Viewer, locked: boolean, unread?: number): Record<FooterOption, MenuEntry[]> {
  const lock = (...entries: (MenuEntry | false)[]) =>
    offered(...entries).map((entry) => (locked ? { ...entry, disabled: true } : entry));
  return {
    train: lock(...trainEntries(true)),
    race: lock(ENTRIES.vantrix),
    track: lock(ENTRIES.readiness, ENTRIES.weeklyStress, ENTRIES.genovara, ENTRIES.quellspan, ENTRIES.swimForm),
    user: offered(
      viewer.gettingStartedAvailable && { ...ENTRIES.gettingStarted, route: ONBOARD_LANDING_ROUTE },
      ...lock(
        ENTRIES.settings,
        viewer.hasCoach ? ENTRIES.myCoach : ENTRIES.findACoach,
        COMMUNITY,
        unread !== undefined && { ...ENTRIES.notifications, badge: unread },
      ),
      viewer.actsAsAthlete && ENTRIES.returnToCoach,
      // On a phone, the button to log out is on the settings page, which is locked until onboarding is complete.
      viewer.isOnboardIncomplete && ENTRIES.logout,
    ),
  };
}
