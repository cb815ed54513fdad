import { inject, Injector, runInInjectionContext } from '@angular/core';
import { SINGLE_DAY_ROUTE } from '#core/constants/routes';
import { isOnboarding } from '#core/guards/guards';
import { HeadStart } from '#core/http/head-start';
import { ViewportService } from '#core/platform/viewport.service';
import { LocalstorageService } from '#core/session/localstorage.service';

const HOME_ADDRESSES = ['/', '/dashboard', SINGLE_DAY_ROUTE];

/**
 * The router would fetch the home page's code step by step, and the page its data only then. An athlete nearly always
 * goes there, so all of it is asked for at once, while the application starts. The router meets any failure again.
 */
export function preloadHome(): Promise<unknown> | void {
  const session = inject(LocalstorageService);
  if (!session.getAccessToken()) return;
  const isHeadingHome =
    HOME_ADDRESSES.includes(location.pathname + location.search) && !isOnboarding(session.athlete());
  const reading = isHeadingHome ? readAhead(inject(Injector)) : undefined;
  void Promise.allSettled([
    import('./season-planner.routes'),
    inject(ViewportService).isMobile()
      ? import('#day-view/screens/weekly-single-day/weekly-single-day.component')
      : import('#day-view/screens/hosts/daily-workout-wrapper.component'),
  ]);
  // The requests are to be on their way before the frame is built.
  return reading?.catch(() => undefined);
}

async function readAhead(injector: Injector): Promise<void> {
  const { homeReads } = await import('#day-view/home-reads');
  injector.get(HeadStart).send(runInInjectionContext(injector, homeReads));
}
