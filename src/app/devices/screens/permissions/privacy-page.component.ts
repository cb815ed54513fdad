import { Location } from '@angular/common';
import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';
import { HealthRelatedDataSideBarComponent } from './health-related-data-side-bar.component';

/** The common frame of the privacy settings pages: back button, menu and card. */
@Component({
  selector: 'app-privacy-page',
  imports: [HealthRelatedDataSideBarComponent, IconComponent, TranslatePipe],
  template: `
    <h1 class="visually-hidden">{{ 'sidebar.permissions' | translate }}</h1>
    @if (hasBackButton()) {
      <button type="button" class="btn btn-icon" [attr.aria-label]="'action.back' | translate" (click)="goBack()">
        <svg appIcon="arrow-left" />
      </button>
    }
    <app-health-related-data-side-bar />
    <section class="card settings">
      <header class="head">
        <h2>{{ heading() }}</h2>
      </header>
      <ng-content />
    </section>
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--gutter);
      align-items: start;
    }
    .btn-icon {
      grid-column: 1 / -1;
    }
    app-health-related-data-side-bar {
      display: none;
    }
    @media (min-width: 992px) {
      :host {
        grid-template-columns: 280px minmax(0, 1fr);
      }
      app-health-related-data-side-bar {
        display: block;
      }
    }
  `,
})
export class PrivacyPageComponent {
  readonly heading = input.required<string>();
  readonly hasBackButton = input(true);

  private readonly location = inject(Location);

  protected goBack(): void {
    this.location.back();
  }
}
