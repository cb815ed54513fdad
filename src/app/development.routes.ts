import type { Routes } from '@angular/router';

/** Pages for developers. The product builds replace this file with an empty table. */
export const DEVELOPMENT_ROUTES: Routes = [
  {
    path: 'dev/gallery',
    loadComponent: () => import('./library/gallery/gallery.component').then((m) => m.GalleryComponent),
  },
];
