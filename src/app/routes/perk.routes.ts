import type { Routes } from '@angular/router';
import { guarded } from '#core/guards/guarded';
import { loginGuard } from '#core/guards/guards';
import { upcoming } from './upcoming';
import { SeasonPlannerRoutes } from './season-planner.routes';

export const PERK_ROUTES: Routes = [
  ...guarded([loginGuard], [upcoming('', 'perks'), upcoming('faq', 'perks')]),
  ...SeasonPlannerRoutes,
];
