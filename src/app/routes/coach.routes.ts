import type { Routes } from '@angular/router';
import { guarded } from '#core/guards/guarded';
import { coachGuard } from '#core/guards/guards';
import { notSecondaryCoachGuard } from '#profile/account-guards';
import { upcoming } from './upcoming';
import { SeasonPlannerRoutes } from './season-planner.routes';

export const COACH_ROUTES: Routes = [
  ...guarded(
    [coachGuard],
    [
      upcoming('', 'coachNotifications'),
      upcoming('coach-notifications', 'coachNotifications'),
      upcoming('coachProfile', 'coachProfile'),
      upcoming('account', 'coachProfile'),
      upcoming('coachAthletes', 'athletes'),
      upcoming('coachCompensation', 'compensation'),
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
