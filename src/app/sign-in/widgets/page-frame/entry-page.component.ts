import { Component, inject, input } from '@angular/core';
import { SupportUtils } from '#core/outside/support-utils';
import { FooterComponent } from '#library/footer/footer.component';
import type { SpecialCoachSettings } from '../../onboarding.records';
import { SplashScreenComponent } from './splash-screen.component';

/** The dark frame of the pages for visitors, such as the login. Hides the button that opens the help desk. */
@Component({
  selector: 'app-entry-page',
  imports: [FooterComponent, SplashScreenComponent],
  template: `
    <section><ng-content /></section>
    <app-footer />
    <app-splash-screen [specialCoachSettings]="specialCoachSettings()" />
  `,
  styles: ':host { isolation: isolate; padding-top: env(safe-area-inset-top); }',
  host: { class: 'entry on-ink' },
})
export class EntryPageComponent {
  readonly specialCoachSettings = input<SpecialCoachSettings>();

  constructor() {
    inject(SupportUtils).showOrhideSupportButton(false);
  }
}
