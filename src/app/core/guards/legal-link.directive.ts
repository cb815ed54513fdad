import { computed, Directive, input } from '@angular/core';
import { environment } from '#environment';
import { browserWindow } from '../platform/browser-window';

/** Opens the terms or the privacy notice in a new tab or the phone's own browser, so that this page stays open. */
@Directive({ selector: 'a[appLegalLink]', host: { '[href]': 'url()', '(click)': 'open($event)' } })
export class LegalLinkDirective {
  readonly appLegalLink = input.required<'terms' | 'privacy'>();

  protected readonly url = computed(() =>
    this.appLegalLink() === 'terms' ? environment.TERMS_URL : environment.PRIVACY_URL,
  );

  protected open(event: Event): void {
    event.preventDefault();
    browserWindow.open(this.url(), '_system');
  }
}
