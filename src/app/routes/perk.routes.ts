import type { Routes } from '@angular/router';
import { guarded } from '#core/guards/guarded';
import { loginGuard } from '#core/guards/guards';
import { SeasonPlannerRoutes } from './season-planner.routes';

export const PERK_ROUTES: Routes = [
  ...guarded(
    [loginGuard],
    [
      {
        path: '',
        loadComponent: () => import('#gamification/screens/perks/perks.component').then((m) => m.PerksComponent),
      },
      {
        path: 'faq',
        loadComponent: () => import('#gamification/screens/perks/perk-faq.component').then((m) => m.PerkFaqComponent),
      },
    ],
  ),
  ...SeasonPlannerRoutes,
];
