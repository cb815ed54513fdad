import type { Routes } from '@angular/router';
import { guarded } from '#core/guards/guarded';
import { loginGuard } from '#core/guards/guards';
import { upcoming } from './upcoming';

export const METRICS_ROUTES: Routes = guarded(
  [loginGuard],
  [upcoming('weekly', 'metrics'), upcoming('fsr', 'metrics'), upcoming('qvx', 'metrics')],
);
