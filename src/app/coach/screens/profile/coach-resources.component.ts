import { Component, computed, inject, input } from '@angular/core';
import { moduleData } from '#core/module-data';
import type { CoachProfile } from '#core/profile/profile.records';
import { CoachResourceItemComponent } from './coach-resource-item.component';

/** The links through which athletes sign up with this coach. */
@Component({
  selector: 'app-coach-resources',
  imports: [CoachResourceItemComponent],
  template: `
    <header class="head"><h2>Promotional Links</h2></header>
    @for (link of links(); track link.product) {
      <app-coach-resource-item
        tooltipText="This link is yours alone. An athlete who signs up through it is tied to you as their coach."
        [product]="link.product"
        [url]="link.url"
      />
    }
  `,
  styles: ':host { display: block; }',
  host: { class: 'card settings' },
})
export class CoachResourcesComponent {
  private readonly addresses = inject(moduleData);

  readonly coachProfile = input.required<CoachProfile>();

  protected readonly links = computed(() => {
    const slug = this.coachProfile().korvidOnboardUrl;
    return Object.entries({ Korvid: this.addresses.korvidUrl, RunQor: this.addresses.runQorUrl })
      .filter(([, base]) => base && slug)
      .map(([product, base]) => ({ product, url: `${base}/onboard/sign-up/${slug}` }));
  });
}
