import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { getOnboardingRoute } from '#core/common-utils';
import { SupportUtils } from '#core/outside/support-utils';
import { browserWindow } from '#core/platform/browser-window';
import { TeamLogoComponent } from './team-logo.component';

@Component({
  selector: 'app-get-started-with-korvid-onboarding',
  imports: [TeamLogoComponent, TranslatePipe],
  template: `
    @if (showKorvidLogo()) {
      <lib-team-logo-component />
    }
    <h1>{{ 'getStartedWithKorvid.welcome' | translate }}</h1>
    <i>{{ 'getStartedWithKorvid.motto' | translate }}</i>
    <p>{{ 'getStartedWithKorvid.description' | translate }}</p>
    @if (showGetStartedButton()) {
      <button type="button" class="btn btn-primary btn-block" (click)="onGetStarted()">
        {{ 'getStartedWithKorvid.getStarted' | translate }}
      </button>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--s4);
      max-width: 351px;
      margin-inline: auto;
      text-align: center;
    }
    lib-team-logo-component {
      margin-bottom: var(--s4);
    }
  `,
})
export class GetStartedWithKorvidOnboardingComponent {
  readonly showKorvidLogo = input(true);
  readonly showGetStartedButton = input(true);

  constructor() {
    inject(SupportUtils).showOrhideSupportButton(false);
  }

  onGetStarted(): void {
    browserWindow.load(getOnboardingRoute());
  }
}
