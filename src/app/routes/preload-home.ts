import { inject } from '@angular/core';
import { ViewportService } from '#core/platform/viewport.service';
import { LocalstorageService } from '#core/session/localstorage.service';

/**
 * The router would fetch the home page's code step by step, each step a round trip. An athlete nearly always
 * goes there, so all of it is asked for at once, while the application starts. The router meets any failure again.
 */
export function preloadHome(): void {
  if (!inject(LocalstorageService).getAccessToken()) return;
  void Promise.allSettled([
    import('./season-planner.routes'),
    inject(ViewportService).isMobile()
      ? import('#day-view/screens/weekly-single-day/weekly-single-day.component')
      : import('#day-view/screens/hosts/daily-workout-wrapper.component'),
  ]);
}
