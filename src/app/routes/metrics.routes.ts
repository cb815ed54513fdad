import type { Routes } from '@angular/router';
import { guarded } from '#core/guards/guarded';
import { loginGuard } from '#core/guards/guards';

export const METRICS_ROUTES: Routes = guarded(
  [loginGuard],
  [
    {
      path: 'weekly',
      loadComponent: () => import('#diagnostics/screens/weekly/my-metrics.component').then((m) => m.MyMetricsComponent),
    },
    {
      path: 'fsr',
      loadComponent: () =>
        import('#diagnostics/screens/readiness/fsr-chart.component').then((m) => m.FsrChartComponent),
    },
    {
      path: 'qvx',
      loadComponent: () =>
        import('#diagnostics/screens/quellspan/quellspan-page.component').then((m) => m.QuellspanPageComponent),
    },
  ],
);
