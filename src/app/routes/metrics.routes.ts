import { guarded, type Page } from '#core/guards/guarded';
import { loginGuard } from '#core/guards/guards';

export const METRICS_ROUTES: Page[] = guarded(
  [loginGuard],
  [
    {
      path: 'weekly',
      title: 'lib.myMetrics.trainingStress',
      loadComponent: () => import('#diagnostics/screens/weekly/my-metrics.component').then((m) => m.MyMetricsComponent),
    },
    {
      path: 'fsr',
      title: 'lib.myMetrics.fsrTitle',
      loadComponent: () =>
        import('#diagnostics/screens/readiness/fsr-chart.component').then((m) => m.FsrChartComponent),
    },
    {
      path: 'qvx',
      title: 'sidebar.quellspan',
      loadComponent: () =>
        import('#diagnostics/screens/quellspan/quellspan-page.component').then((m) => m.QuellspanPageComponent),
    },
  ],
);
