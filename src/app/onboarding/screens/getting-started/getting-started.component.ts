import { Component } from '@angular/core';
import { IconComponent } from '#core/icons/icon.component';
import { LocalizedDatePipe } from '#core/language/localized-date.pipe';
import { InAppOnboardingLandingPageComponent } from '../../widgets/checklist/in-app-onboarding-landing-page.component';
import { OnboardingLandingPageCardComponent } from './onboarding-landing-page-card.component';

/** The checklist on wider screens. Its heading looks like that of the day page, which replaces it after onboarding. */
@Component({
  selector: 'app-getting-started',
  imports: [IconComponent, InAppOnboardingLandingPageComponent, LocalizedDatePipe, OnboardingLandingPageCardComponent],
  template: `
    <div class="row today wide-only">
      <span class="disc"><svg appIcon="chevron-left" /></span>
      <p>{{ day | localizedDate: 'MMM DD' }}</p>
      <span class="disc"><svg appIcon="chevron-right" /></span>
    </div>
    <div class="first-steps">
      <lib-onboarding-landing-page-card class="wide-only" />
      <app-in-app-onboarding-landing-page />
    </div>
  `,
  styles: `
    .today {
      justify-content: center;
      gap: var(--s4);
      min-height: 44px;
      margin-bottom: var(--s4);
    }
    .disc {
      background: none;
      color: var(--text-muted);
    }
    p {
      font: var(--type-h1);
      text-decoration: underline;
      text-decoration-thickness: 2px;
      text-underline-offset: 6px;
      text-transform: uppercase;
    }
  `,
})
export class GettingStartedComponent {
  protected readonly day = new Date();
}
