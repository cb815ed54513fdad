import { SETTINGS_PAGES } from '#core/constants/menus';
import {
  DAILY_WORKOUT_ROUTE,
  MOBILE_SETTINGS_ROUTE,
  ONBOARD_GETTING_STARTED_ROUTE,
  WEEKLY_SUMMARY_ROUTE,
} from '#core/constants/routes';
import type { IconName } from '#core/icons/icon-names';

export type MenuAction =
  | 'vantrix'
  | 'findACoach'
  | 'community'
  | 'store'
  | 'knowledgeBase'
  | 'poolSchool'
  | 'support'
  | 'learnAndAsk'
  | 'notifications'
  | 'returnToCoachPortal'
  | 'logout';

/** An entry of a menu. It opens a page or runs an action. */
export interface MenuEntry {
  /** The text of the entry, as a message key. */
  label: string;
  icon: IconName;
  route?: string;
  /**
   * The only page on which the entry is highlighted. By default, it is highlighted on `route` and all pages below it.
   */
  activeOn?: string;
  action?: MenuAction;
  /**
   * Whether the entry opens another site. Most menus then show an icon that says so. The footer menu shows none, but
   * stays open.
   */
  outgoing?: boolean;
  /** Whether a line is drawn above the entry. */
  apart?: boolean;
  disabled?: boolean;
  badge?: number;
}

/** The entries for all menus of the frame. Each menu selects and arranges its own. */
export const ENTRIES = {
  gettingStarted: { label: 'sidebar.gettingStarted', icon: 'list-check', route: ONBOARD_GETTING_STARTED_ROUTE },
  today: { label: 'sidebar.today', icon: 'calendar-event', route: DAILY_WORKOUT_ROUTE, activeOn: DAILY_WORKOUT_ROUTE },
  calendar: {
    label: 'sidebar.calendar',
    icon: 'calendar',
    route: WEEKLY_SUMMARY_ROUTE,
    activeOn: WEEKLY_SUMMARY_ROUTE,
  },
  intensities: { label: 'sidebar.intensities', icon: 'chart-bar', route: '/training-intensities' },
  thresholdHistory: { label: 'sidebar.thresholdHistory', icon: 'stopwatch', route: '/threshold-history' },
  vantrix: { label: 'sidebar.vantrix', icon: 'flag-2', action: 'vantrix' },
  coaches: { label: 'sidebar.coaches', icon: 'user-heart', route: '/coaches' },
  findACoach: { label: 'sidebar.findACoach', icon: 'user-heart', action: 'findACoach' },
  myCoach: { label: 'sidebar.myCoach', icon: 'user-heart', route: '/coaches/coach-profile' },
  community: { label: 'sidebar.korvidCommunity', icon: 'users-group', action: 'community', outgoing: true },
  readiness: { label: 'sidebar.fitnessStressReadiness', icon: 'chart-line', route: '/my-metrics/fsr' },
  weeklyStress: { label: 'sidebar.weeklyTrainingStress', icon: 'chart-histogram', route: '/my-metrics/weekly' },
  quellspan: { label: 'sidebar.quellspan', icon: 'chart-bar', route: '/my-metrics/qvx' },
  genovara: { label: 'sidebar.genovara', icon: 'dna-2', route: '/genetics' },
  swimForm: { label: 'sidebar.swimForm', icon: 'swimming', route: '/swimform' },

  settings: { label: 'sidebar.settings', icon: 'settings', route: MOBILE_SETTINGS_ROUTE },
  profile: { label: 'sidebar.profile', icon: 'user', route: SETTINGS_PAGES.profile },
  account: { label: 'sidebar.account', icon: 'id', route: SETTINGS_PAGES.account },
  preferences: { label: 'sidebar.preferences', icon: 'settings', route: SETTINGS_PAGES.preferences },
  permissions: { label: 'sidebar.permissions', icon: 'lock', route: SETTINGS_PAGES.healthData },
  gear: { label: 'sidebar.gear', icon: 'bike', route: SETTINGS_PAGES.bikes },
  connections: { label: 'sidebar.connections', icon: 'device-watch', route: SETTINGS_PAGES.devices },
  store: { label: 'sidebar.store', icon: 'shopping-bag', action: 'store' },
  notifications: { label: 'Notifications', icon: 'bell', action: 'notifications' },
  learnAndAsk: { label: 'sidebar.learnAndAsk', icon: 'help', action: 'learnAndAsk' },
  questions: { label: 'sidebar.questions', icon: 'help', action: 'support' },
  returnToCoach: { label: 'sidebar.returnToCoachDashboard', icon: 'arrow-back-up', action: 'returnToCoachPortal' },
  logout: { label: 'sidebar.logout', icon: 'logout', action: 'logout' },

  athletes: { label: 'sidebar.athletes', icon: 'users', route: '/coach/coachAthletes' },
  coachNotifications: { label: 'Notifications', icon: 'bell', route: '/coach/coach-notifications' },
  coachProfile: { label: 'sidebar.myProfile', icon: 'user', route: '/coach/coachProfile' },
  compensation: { label: 'sidebar.compensation', icon: 'report-money', route: '/coach/coachCompensation' },
} satisfies Record<string, MenuEntry>;

export function isLinkActive({ route, activeOn }: MenuEntry, path: string): boolean {
  // The address "/coach" shows the notifications as well.
  const page = path === '/coach' ? ENTRIES.coachNotifications.route : path;
  return activeOn ? page === activeOn : !!route && `${page}/`.startsWith(`${route}/`);
}
