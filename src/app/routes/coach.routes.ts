import type { CoachNotificationsComponent } from '#coach/screens/notifications/coach-notifications.component';
import { CoachPortalComponent } from '#coach/screens/portal.component';
import { guarded, type Page } from '#core/guards/guarded';
import { coachGuard } from '#core/guards/guards';
import { notSecondaryCoachGuard } from '#profile/account-guards';
import { SeasonPlannerRoutes } from './season-planner.routes';

const notifications: Page = {
  title: 'Notifications',
  loadComponent: () =>
    import('#coach/screens/notifications/coach-notifications.component').then((m) => m.CoachNotificationsComponent),
  canDeactivate: [
    (portal: CoachNotificationsComponent | null) => {
      portal?.clearSession();
      return true;
    },
  ],
};

const profile: Page = {
  title: 'sidebar.myProfile',
  canActivate: [notSecondaryCoachGuard],
  loadComponent: () =>
    import('#coach/screens/profile/coach-profile-page.component').then((m) => m.CoachProfilePageComponent),
};

const PORTAL_PAGES = guarded(
  [coachGuard],
  [
    { path: '', ...notifications },
    { path: 'coach-notifications', ...notifications },
    { path: 'coachProfile', ...profile },
    { path: 'account', ...profile },
    {
      path: 'coachAthletes',
      title: 'sidebar.athletes',
      loadComponent: () =>
        import('#coach/screens/athletes/coach-athletes.component').then((m) => m.CoachAthletesComponent),
    },
    {
      path: 'coachCompensation',
      title: 'sidebar.compensation',
      canActivate: [notSecondaryCoachGuard],
      loadComponent: () =>
        import('#coach/screens/compensation/coach-compensation-report.component').then(
          (m) => m.CoachCompensationReportComponent,
        ),
    },
    {
      path: 'coachProfile/change-password',
      title: 'menuAction.updatePassword',
      canActivate: [notSecondaryCoachGuard],
      loadComponent: () =>
        import('#profile/screens/change-password/change-password.component').then((m) => m.ChangePasswordComponent),
    },
  ],
);

export const COACH_ROUTES: Page[] = [
  { path: '', component: CoachPortalComponent, children: PORTAL_PAGES },
  ...SeasonPlannerRoutes,
];
