import { Component, computed, effect, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router, RouterLink } from '@angular/router';
import { AuthService } from '#core/session/auth.service';
import { artwork } from '#sign-in/widgets/page-frame/artwork';
import { SplashScreenComponent } from '#sign-in/widgets/page-frame/splash-screen.component';
import { isSpecialReferral, onboardingPageAt } from './welcome-link';

/** The welcome page before the sign-up. Its button leads to the page named in `prevPath` and keeps the URL's query. */
@Component({
  selector: 'app-onboard',
  imports: [RouterLink, SplashScreenComponent],
  template: `
    @if (target(); as page) {
      <section>
        <h1>It’s Your Time.</h1>
        <div class="form">
          <a
            class="btn btn-primary btn-block"
            [routerLink]="page"
            [queryParams]="{ redirect: true }"
            queryParamsHandling="merge"
            >Get Started</a
          >
          <a routerLink="/login">Already a member? Log In</a>
        </div>
      </section>
      @if (picture(); as address) {
        <img alt="" [src]="address" />
      } @else {
        <app-splash-screen />
      }
    }
  `,
  styles: `
    :host {
      isolation: isolate;
    }
    :host(.onboard-welcome_special) > section {
      align-content: end;
    }
    h1 {
      font-size: 2.5rem;
      line-height: 1.1;
    }
    h1::after {
      content: '';
      display: block;
      width: 56px;
      height: 4px;
      margin: var(--s4) auto 0;
      border-radius: var(--round);
      background: currentColor;
    }
    .form {
      width: 100%;
    }
    img {
      position: fixed;
      z-index: -1;
      inset: 0;
      width: 100%;
      height: 100%;
      object-fit: cover;
      filter: brightness(0.5);
    }
  `,
  host: { class: 'entry on-ink', lang: 'en', '[class.onboard-welcome_special]': 'isSpecial()' },
})
export class OnboardComponent {
  private readonly query = toSignal(inject(ActivatedRoute).queryParamMap, { requireSync: true });

  protected readonly target = computed(() => onboardingPageAt(this.query().get('prevPath')));
  protected readonly isSpecial = computed(() => isSpecialReferral(this.query().get('type')));
  protected readonly picture = computed(() => artwork(`img/banners/welcome${this.isSpecial() ? '-solvane' : ''}.jpg`));

  constructor() {
    const router = inject(Router);
    if (this.target()) inject(AuthService).rememberSignUpPage();
    effect(() => this.target() ?? void router.navigateByUrl('/login', { replaceUrl: true }));
  }
}
