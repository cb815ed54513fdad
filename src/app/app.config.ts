import { type ApplicationConfig, provideAppInitializer, provideBrowserGlobalErrorListeners } from '@angular/core';
import { provideHttpClient, withInterceptors } from '@angular/common/http';
import {
  provideRouter,
  TitleStrategy,
  withComponentInputBinding,
  withInMemoryScrolling,
  withNavigationErrorHandler,
} from '@angular/router';
import { ROOT_ROUTES } from '#routes/app.routes';
import { provideCore } from '#core/core.providers';
import { headStartInterceptor } from '#core/http/head-start';
import { authInterceptor, languageInterceptor, onboardErrorInterceptor } from '#core/http/interceptors';
import { notificationPopupInterceptor } from '#gamification/notification-popup.interceptor';
import { explainFailedNavigation } from '#routes/failed-navigation';
import { preloadHome } from '#routes/preload-home';
import { RouteTitle } from '#shell/layout/route-title';

export const appConfig: ApplicationConfig = {
  providers: [
    provideBrowserGlobalErrorListeners(),
    provideRouter(
      ROOT_ROUTES,
      withComponentInputBinding({ unmatchedInputBehavior: 'undefinedIfStale' }),
      withInMemoryScrolling({ scrollPositionRestoration: 'enabled' }),
      withNavigationErrorHandler((failure) => void explainFailedNavigation(failure)),
    ),
    { provide: TitleStrategy, useExisting: RouteTitle },
    // The first interceptor is the outermost: it sees a request first and the answer last.
    provideHttpClient(
      withInterceptors([
        headStartInterceptor,
        onboardErrorInterceptor,
        authInterceptor,
        notificationPopupInterceptor,
        languageInterceptor,
      ]),
    ),
    provideAppInitializer(preloadHome),
    provideCore(),
  ],
};
