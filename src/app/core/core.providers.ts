import { OVERLAY_DEFAULT_CONFIG } from '@angular/cdk/overlay';
import {
  type EnvironmentProviders,
  ErrorHandler,
  inject,
  makeEnvironmentProviders,
  provideAppInitializer,
} from '@angular/core';
import { provideServiceWorker } from '@angular/service-worker';
import { environment } from '#environment';
import { GlobalErrorHandler } from './global-error-handler';
import { loadIconSprite } from './icons/icon-sprite';
import { provideTexts } from './language/texts';
import { TranslateHolder } from './language/translate-holder';
import { TranslationService } from './language/translation.service';
import { NavigationStateService } from './platform/navigation-state.service';
import { AuthService } from './session/auth.service';

export function provideCore(): EnvironmentProviders {
  return makeEnvironmentProviders([
    { provide: ErrorHandler, useClass: GlobalErrorHandler },
    // By default, the CDK puts dialogs into the browser's top layer, where they cover toasts and suggestions, whatever
    // their z-index.
    { provide: OVERLAY_DEFAULT_CONFIG, useValue: { usePopover: false } },
    provideTexts(),
    provideServiceWorker('ngsw-worker.js', {
      // On localhost, a worker would keep serving an old build after the next `npm start`.
      enabled: environment.production && environment.platform === 'pwa' && location.hostname !== 'localhost',
      registrationStrategy: 'registerWhenStable:30000',
    }),
    provideAppInitializer(() => {
      inject(AuthService);
      inject(NavigationStateService);
      inject(TranslateHolder);
      loadIconSprite().catch((failure) => console.error(failure));
      return inject(TranslationService).start();
    }),
  ]);
}
