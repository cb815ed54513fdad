import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';
import type { PartnerApp } from '../../vendors';
import { VendorEmblemComponent } from '../vendor-emblem/vendor-emblem.component';

/** Explains how to connect a partner app. */
@Component({
  selector: 'app-partner-explanation',
  imports: [IconComponent, TranslatePipe, VendorEmblemComponent],
  template: `
    <p>{{ app().partner.info | translate }}</p>
    <div aria-hidden="true">
      <app-vendor-emblem [name]="app().name" [isConnected]="true" />
      <b>{{ app().name }}</b>
      <svg appIcon="link" />
      <b>Korvid</b>
    </div>
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--s4);
      margin-top: var(--s2);
    }
    p,
    .icon {
      color: var(--text-soft);
    }
    div {
      display: flex;
      align-items: center;
      justify-content: center;
      gap: var(--s3);
      padding: var(--s4);
      border-radius: var(--r3);
      background: var(--sunken);
    }
  `,
})
export class PartnerExplanationComponent {
  readonly app = input.required<PartnerApp>();
}
