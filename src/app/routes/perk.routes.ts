import { guarded, type Page } from '#core/guards/guarded';
import { loginGuard } from '#core/guards/guards';
import { SeasonPlannerRoutes } from './season-planner.routes';

export const PERK_ROUTES: Page[] = [
  ...guarded(
    [loginGuard],
    [
      {
        path: '',
        title: 'perks.perksTitle',
        loadComponent: () => import('#gamification/screens/perks/perks.component').then((m) => m.PerksComponent),
      },
      {
        path: 'faq',
        title: 'perks.perksTitle',
        loadComponent: () => import('#gamification/screens/perks/perk-faq.component').then((m) => m.PerkFaqComponent),
      },
    ],
  ),
  ...SeasonPlannerRoutes,
];
