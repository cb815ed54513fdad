import { Component, inject } from '@angular/core';
import { SupportUtils } from '#core/outside/support-utils';
import { FooterComponent } from '#library/footer/footer.component';
import { SplashScreenComponent } from './splash-screen.component';

/** The dark page on which a visitor comes in. It has no help-desk launcher. */
@Component({
  selector: 'app-entry-page',
  imports: [FooterComponent, SplashScreenComponent],
  template: `
    <section><ng-content /></section>
    <app-footer />
    <app-splash-screen />
  `,
  styles: ':host { isolation: isolate; padding-top: env(safe-area-inset-top); }',
  host: { class: 'entry on-ink' },
})
export class EntryPageComponent {
  constructor() {
    inject(SupportUtils).showOrhideSupportButton(false);
  }
}
