import type { Route, Routes } from '@angular/router';
import type { CoachNotificationsComponent } from '#coach/screens/notifications/coach-notifications.component';
import { guarded } from '#core/guards/guarded';
import { coachGuard } from '#core/guards/guards';
import { notSecondaryCoachGuard } from '#profile/account-guards';
import { SeasonPlannerRoutes } from './season-planner.routes';

const notifications: Route = {
  loadComponent: () =>
    import('#coach/screens/notifications/coach-notifications.component').then((m) => m.CoachNotificationsComponent),
  canDeactivate: [
    (portal: CoachNotificationsComponent | null) => {
      portal?.clearSession();
      return true;
    },
  ],
};

const profile: Route = {
  canActivate: [notSecondaryCoachGuard],
  loadComponent: () =>
    import('#coach/screens/profile/coach-profile-page.component').then((m) => m.CoachProfilePageComponent),
};

export const COACH_ROUTES: Routes = [
  ...guarded(
    [coachGuard],
    [
      { path: '', ...notifications },
      { path: 'coach-notifications', ...notifications },
      { path: 'coachProfile', ...profile },
      { path: 'account', ...profile },
      {
        path: 'coachAthletes',
        loadComponent: () =>
          import('#coach/screens/athletes/coach-athletes.component').then((m) => m.CoachAthletesComponent),
      },
      {
        path: 'coachCompensation',
        canActivate: [notSecondaryCoachGuard],
        loadComponent: () =>
          import('#coach/screens/compensation/coach-compensation-report.component').then(
            (m) => m.CoachCompensationReportComponent,
          ),
      },
      {
        path: 'coachProfile/change-password',
        canActivate: [notSecondaryCoachGuard],
        loadComponent: () =>
          import('#profile/screens/change-password/change-password.component').then((m) => m.ChangePasswordComponent),
      },
    ],
  ),
  ...SeasonPlannerRoutes,
];
