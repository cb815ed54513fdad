import { inject, Injector, runInInjectionContext } from '@angular/core';
import { SINGLE_DAY_ROUTE } from '#core/constants/routes';
import { isOnboarding } from '#core/guards/guards';
import { HeadStart } from '#core/http/head-start';
import { ViewportService } from '#core/platform/viewport.service';
import { LocalstorageService } from '#core/session/localstorage.service';

/** The installed application starts at "/index.html". */
const HOME_ADDRESSES = ['/', '/index.html', '/dashboard', SINGLE_DAY_ROUTE];

/**
 * Loads the home page's code while the application starts, since an athlete nearly always goes there. If the address
 * leads there, also requests the page's data. Without this, the router would load the code step by step, and the page
 * would request its data only after that. Failures are ignored here, since the router will run into them too.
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
  // The application waits for this promise, so that the data is requested before the frame is built.
  return reading?.catch(() => undefined);
}

async function readAhead(injector: Injector): Promise<void> {
  const { homeReads } = await import('#day-view/home-reads');
  injector.get(HeadStart).send(runInInjectionContext(injector, homeReads));
}
