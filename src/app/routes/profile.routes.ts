import type { Routes } from '@angular/router';
import { guarded } from '#core/guards/guarded';
import { ATHLETE_GUARDS } from '#core/guards/guards';
import { upcoming } from './upcoming';

export const UserRoutes: Routes = guarded(ATHLETE_GUARDS, [
  upcoming('user-profile/k2v', 'settings'),
  upcoming('user-profile', 'settings'),
  upcoming('user-profile/athlete-profile-settings', 'settings'),
  upcoming('user-profile/account-settings', 'settings'),
  upcoming('user-profile/account-settings/change-password', 'settings'),
  upcoming('user-profile/preferences', 'settings'),
  upcoming('user-profile/my-bikes', 'settings'),
  upcoming('devices', 'devices'),
  upcoming('devices/5', 'devices'),
  upcoming('devices/8', 'devices'),
  upcoming('user-profile/permissions/health-related-data', 'settings'),
  upcoming('user-profile/permissions/daily-metric-tracking', 'settings'),
  upcoming('user-profile/permissions/health-related-data-side-bar', 'settings'),
  upcoming('mobile-settings', 'settings'),
]);
