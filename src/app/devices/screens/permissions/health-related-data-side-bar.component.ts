import { Component, inject } from '@angular/core';
import { Router, RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { PERMISSIONS_MENU } from '#core/constants/menus';
import { IconComponent } from '#core/icons/icon.component';
import { pathOf } from '#core/path-of';

/** The menu of the privacy settings. On any page that it doesn't list, only its title is visible. */
@Component({
  selector: 'app-health-related-data-side-bar',
  imports: [IconComponent, RouterLink, TranslatePipe],
  template: `
    <nav class="card page-menu" aria-labelledby="privacy-settings">
      <h2 id="privacy-settings">{{ 'permissions.privacySettings' | translate }}</h2>
      @if (active) {
        @for (entry of headers; track entry.link) {
          <a
            class="menu-item"
            [class]="{ active: entry === active, 'is-active': entry === active }"
            [attr.aria-current]="entry === active ? 'page' : null"
            [routerLink]="entry.link"
          >
            {{ entry.name | translate }}<svg class="icon-sm" appIcon="chevron-right" />
          </a>
        }
      }
    </nav>
  `,
  styles: 'h2 { padding: var(--s3) var(--s4); }',
})
export class HealthRelatedDataSideBarComponent {
  private readonly path = pathOf(inject(Router).url);

  protected readonly headers = PERMISSIONS_MENU;
  protected readonly active = PERMISSIONS_MENU.find(({ link }) => link === this.path);
}
