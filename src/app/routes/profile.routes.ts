import { inject } from '@angular/core';
import type { Route, Routes } from '@angular/router';
import { guarded, type Page } from '#core/guards/guarded';
import { ATHLETE_GUARDS } from '#core/guards/guards';
import { notSecondaryCoachGuard } from '#profile/account-guards';
import { deviceOAuthCallbackGuard } from '#devices/device-oauth-callback.guard';
import { MobileSettingsComponent } from '#profile/screens/settings/mobile-settings.component';
import { SETTINGS_ENTRIES, SettingsEntriesService } from '#profile/screens/settings/settings-entries.service';
import { SettingsFrameComponent } from '#profile/screens/settings/settings-frame.component';

/** The settings pages with the settings menu beside them and the footer below them. */
const FRAMED_PAGES: Page[] = [
  // Profile, account and bikes
  {
    path: 'user-profile/athlete-profile-settings',
    title: 'sidebar.profile',
    loadComponent: () =>
      import('#profile/screens/athlete-profile/athlete-profile-settings.component').then(
        (m) => m.AthleteProfileSettingsComponent,
      ),
  },
  {
    path: 'user-profile/account-settings',
    title: 'sidebar.account',
    canActivate: [notSecondaryCoachGuard],
    loadComponent: () =>
      import('#profile/screens/account/account-settings.component').then((m) => m.AccountSettingsComponent),
  },
  {
    path: 'user-profile/my-bikes',
    title: 'sidebar.gear',
    loadComponent: () => import('#profile/screens/bikes/my-bikes.component').then((m) => m.MyBikesComponent),
  },

  // Preferences
  {
    path: 'user-profile/preferences',
    title: 'sidebar.preferences',
    loadComponent: () =>
      import('#preferences/screens/preferences/preferences.component').then((m) => m.PreferencesComponent),
  },
];

const DEVICES_PAGE: Page = {
  path: 'devices',
  title: 'sidebar.connections',
  loadComponent: () => import('#devices/screens/devices/devices.component').then((m) => m.DevicesComponent),
};

/** The settings pages with the settings menu, but without the footer. */
const PAGES_WITH_MENU: Page[] = [
  { ...DEVICES_PAGE, path: 'devices/5' },
  { ...DEVICES_PAGE, path: 'devices/8' },
  {
    path: 'user-profile/permissions/health-related-data',
    title: 'permissions.healthRelatedData',
    loadComponent: () =>
      import('#devices/screens/permissions/health-related-data.component').then((m) => m.HealthRelatedDataComponent),
  },
  {
    path: 'user-profile/permissions/daily-metric-tracking',
    title: 'permissions.dailyMetricTracking',
    loadComponent: () =>
      import('#devices/screens/permissions/daily-metric-tracking.component').then(
        (m) => m.DailyMetricTrackingComponent,
      ),
  },
];

/** The settings pages without the settings menu. A page that needs the footer adds it itself. */
const PLAIN_PAGES: Page[] = [
  // Profile and account
  {
    path: 'user-profile/k2v',
    title: 'K2V Factor',
    loadComponent: () => import('#profile/screens/k2v/k2v.component').then((m) => m.K2vComponent),
  },
  {
    path: 'user-profile/account-settings/change-password',
    title: 'menuAction.updatePassword',
    canActivate: [notSecondaryCoachGuard],
    loadComponent: () =>
      import('#profile/screens/change-password/change-password.component').then((m) => m.ChangePasswordComponent),
  },

  // Permissions
  {
    path: 'user-profile/permissions/health-related-data-side-bar',
    title: 'permissions.healthRelatedData',
    loadComponent: () =>
      import('#devices/screens/permissions/health-related-data-side-bar.component').then(
        (m) => m.HealthRelatedDataSideBarComponent,
      ),
  },
];

/**
 * The child routes of the phone's settings page, which shows the page of the current entry below its list of entries.
 * Only that page's code is loaded.
 */
const PAGES_BELOW_THE_LIST: Routes = SETTINGS_ENTRIES.map(({ menuId, url }): Route => {
  const page = [...FRAMED_PAGES, ...PAGES_WITH_MENU, DEVICES_PAGE].find(({ path }) => url === `/user/${path}`)!;
  const { loadComponent, data, providers } = page;
  const children = [{ path: '', loadComponent, data, providers }];
  return {
    path: '',
    canMatch: [() => inject(SettingsEntriesService).currentOnPhone() === menuId],
    children: FRAMED_PAGES.includes(page)
      ? [{ path: '', component: SettingsFrameComponent, data: { isBelowList: true }, children }]
      : children,
  };
});

export const UserRoutes: Page[] = [
  {
    path: '',
    component: SettingsFrameComponent,
    children: [
      ...guarded(ATHLETE_GUARDS, FRAMED_PAGES),
      {
        path: '',
        data: { hasMenuOnly: true },
        children: [
          // `deviceOAuthCallbackGuard` comes first: the other guards would redirect without the query that a device
          // platform has added.
          { ...DEVICES_PAGE, canActivate: [deviceOAuthCallbackGuard, ...ATHLETE_GUARDS] },
          ...guarded(ATHLETE_GUARDS, PAGES_WITH_MENU),
        ],
      },
    ],
  },
  ...guarded(ATHLETE_GUARDS, [
    ...PLAIN_PAGES,
    {
      path: 'mobile-settings',
      title: 'sidebar.settings',
      component: MobileSettingsComponent,
      children: PAGES_BELOW_THE_LIST,
    },
    {
      path: 'user-profile',
      title: 'sidebar.profile',
      loadComponent: () =>
        import('#profile/screens/user-profile/user-profile.component').then((m) => m.UserProfileComponent),
    },
  ]),
];
