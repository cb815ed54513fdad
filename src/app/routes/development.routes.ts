import type { Page } from '#core/guards/guarded';
import { ATHLETE_GUARDS, coachGuard } from '#core/guards/guards';

/** Pages for developers. The production builds replace this file with an empty table. */
export const DEVELOPMENT_ROUTES: Page[] = [
  {
    path: 'dev/gallery',
    title: 'Gallery',
    loadComponent: () => import('#library/gallery/gallery.component').then((m) => m.GalleryComponent),
  },
  {
    path: 'dev/gallery/assessment-row',
    title: 'Gallery',
    canActivate: ATHLETE_GUARDS,
    loadComponent: () =>
      import('#assessments/screens/assessment-row-gallery.component').then((m) => m.AssessmentRowGalleryComponent),
  },
  {
    path: 'dev/gallery/score-gauge',
    title: 'Gallery',
    canActivate: ATHLETE_GUARDS,
    loadComponent: () =>
      import('#assessments/screens/score-gauge-gallery.component').then((m) => m.ScoreGaugeGalleryComponent),
  },
  {
    path: 'dev/gallery/session-numbers',
    title: 'Gallery',
    canActivate: ATHLETE_GUARDS,
    loadComponent: () =>
      import('#session-data/screens/session-numbers-gallery.component').then((m) => m.SessionNumbersGalleryComponent),
  },
  {
    path: 'dev/gallery/compensation',
    title: 'Gallery',
    canActivate: [coachGuard],
    loadComponent: () =>
      import('#coach/screens/compensation/compensation-gallery.component').then((m) => m.CompensationGalleryComponent),
  },
];
