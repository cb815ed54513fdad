import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { getOnboardingRoute } from '#core/common-utils';
import { BasicInformationComponent } from '../../widgets/personal-details/basic-information.component';

/** The checklist's first step as a page of its own. Closing or saving leads back to the checklist. */
@Component({
  selector: 'app-basic-info-page',
  imports: [BasicInformationComponent],
  template: '<app-basic-information class="card" [displayModal]="asDialog" />',
  styles: '.card { display: block; max-width: 480px; margin: var(--s4) auto; }',
  host: { class: 'page', style: 'display: block' },
})
export class BasicInfoPageComponent {
  private readonly router = inject(Router);

  protected readonly asDialog = { hide: () => void this.router.navigateByUrl(getOnboardingRoute()) };
}
