import { WEEKLY_SUMMARY_ROUTE } from './routes';

export const HEADER_MENUS = [
  {
    mainMenu: 'train',
    subMenu: [
      { name: 'training schedule', icon: 'cal-icon.svg', link: WEEKLY_SUMMARY_ROUTE },
      { name: 'training intensities', icon: 'graph-icon.svg', link: '/training-intensities' },
      { name: 'assessments', icon: 'assessment-icon.svg', link: '/threshold-history' },
      { name: 'swim form', icon: 'swimform-icon.svg', link: '/swimform' },
    ],
  },
  {
    mainMenu: 'race',
    subMenu: [
      { name: 'season planner', icon: 'planner-icon.svg', link: '/season-planner' },
      { name: 'vantrix', icon: 'race-icon.svg', link: '/vantrix' },
    ],
  },
  {
    mainMenu: 'connect',
    subMenu: [
      { name: 'Support', icon: 'support-icon.svg', link: '/support' },
      { name: 'My Devices', icon: 'device-icon.svg', link: '/user/devices' },
      { name: 'Coaches', icon: 'coach-icon.svg', link: '/coaches' },
    ],
  },
] as const;

export const HEADER_AREAS = [
  'coaches',
  'assessments',
  'training-intensities',
  'season-planner',
  'swimform',
  'vantrix',
  'daily-workout',
  'devices',
];

export const SETTINGS_PAGES = {
  profile: '/user/user-profile/athlete-profile-settings',
  account: '/user/user-profile/account-settings',
  preferences: '/user/user-profile/preferences',
  healthData: '/user/user-profile/permissions/health-related-data',
  dailyMetrics: '/user/user-profile/permissions/daily-metric-tracking',
  bikes: '/user/user-profile/my-bikes',
  devices: '/user/devices',
} as const;

export const PROFILE_MENU = [
  { name: 'Profile', link: SETTINGS_PAGES.profile },
  { name: 'Account', link: SETTINGS_PAGES.account },
  { name: 'Preferences', link: SETTINGS_PAGES.preferences },
  { name: 'My Bikes', link: SETTINGS_PAGES.bikes },
  { name: 'My Devices', link: SETTINGS_PAGES.devices },
  { name: 'Permissions', link: SETTINGS_PAGES.healthData },
] as const;

export const PERMISSIONS_MENU = [
  { name: 'permissions.healthRelatedData', link: SETTINGS_PAGES.healthData },
  { name: 'permissions.dailyMetricTracking', link: SETTINGS_PAGES.dailyMetrics },
] as const;

export type UserSettingsMenuId = (typeof UserSettingsMenuId)[keyof typeof UserSettingsMenuId];
export const UserSettingsMenuId = {
  UserProfileSettings: 'profile-settings',
  AccountSettings: 'account-settings',
  UserPreferences: 'preferences',
  UserPermissions: 'permissions',
  UserMyBikes: 'my-bikes',
  UserConnections: 'connections',
} as const;

export const USER_SETTINGS_MENU: readonly {
  menuId: UserSettingsMenuId;
  url: string;
  displayTitle: string;
  code: string;
}[] = [
  { menuId: 'profile-settings', url: SETTINGS_PAGES.profile, displayTitle: 'Profile', code: 'sidebar.profile' },
  { menuId: 'account-settings', url: SETTINGS_PAGES.account, displayTitle: 'Account', code: 'sidebar.account' },
  { menuId: 'preferences', url: SETTINGS_PAGES.preferences, displayTitle: 'Preferences', code: 'sidebar.preferences' },
  { menuId: 'permissions', url: SETTINGS_PAGES.healthData, displayTitle: 'Permissions', code: 'sidebar.permissions' },
  { menuId: 'my-bikes', url: SETTINGS_PAGES.bikes, displayTitle: 'My Bikes', code: 'sidebar.myBikes' },
  { menuId: 'connections', url: SETTINGS_PAGES.devices, displayTitle: 'Devices', code: 'sidebar.devices' },
];
