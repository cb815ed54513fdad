import { afterNextRender, Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, NavigationStart, Router, RouterOutlet } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { applyBrandingColors } from '#core/constants/branding';
import { sessionRecording } from '#core/outside/telemetry';
import { browserWindow } from '#core/platform/browser-window';
import { drawBeforePresses } from '#core/platform/draw-before-presses';
import { followEnlargement } from '#core/platform/enlarged-page';
import { followTranslation } from '#core/platform/translated-page';
import { LocalstorageService } from '#core/session/localstorage.service';
import { PwaUpdateService } from '#core/update/pwa-update.service';

const ONBOARDING_STEP = /\/onboard\/step-|\/regconfirm/;

@Component({
  selector: 'app-root',
  imports: [RouterOutlet, TranslatePipe],
  template: `
    @if (router.currentNavigation()) {
      <div class="page-progress" role="progressbar" [attr.aria-label]="'newPage.loading' | translate"></div>
    }
    <router-outlet />
  `,
  host: { '(window:popstate)': 'reloadOnLoginPage()' },
})
export class AppComponent {
  protected readonly router = inject(Router);
  private readonly session = inject(LocalstorageService);

  constructor() {
    inject(PwaUpdateService);
    sessionRecording.start();
    drawBeforePresses();
    followEnlargement();
    afterNextRender(applyBrandingColors);
    afterNextRender(followTranslation);

    this.router.events.pipe(takeUntilDestroyed()).subscribe((event) => {
      if (event instanceof NavigationStart || event instanceof NavigationEnd) {
        document.body.classList.toggle(
          'onboarding-step',
          event instanceof NavigationEnd && ONBOARDING_STEP.test(event.url),
        );
      }
    });
  }

  /**
   * Reloads the application when Back or Forward leads to a login page, so that no data of the member who has signed
   * out stays in memory. A member who is still signed in is redirected by `visitorGuard` instead.
   */
  protected reloadOnLoginPage(): void {
    const leadsOn = location.pathname.endsWith('/login') && this.session.hasUserSignedIn();
    if (location.href.includes('login') && !leadsOn) browserWindow.reload();
  }
}
