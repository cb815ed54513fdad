import { Component, computed, inject, input } from '@angular/core';
import { ActivatedRoute, Router, RouterOutlet } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { PERMISSIONS_MENU, SETTINGS_PAGES } from '#core/constants/menus';
import { pathOf } from '#core/path-of';
import { FooterComponent } from '#library/footer/footer.component';
import { MenusComponent } from './menus.component';
import { SETTINGS_ENTRIES, SettingsEntriesService } from './settings-entries.service';

/** Heading, menu and footer around a settings page. The style sheet shows the menu in wide windows only. */
@Component({
  selector: 'app-settings-frame',
  imports: [FooterComponent, MenusComponent, RouterOutlet, TranslatePipe],
  template: `
    <div [class.with-menu]="!isBelowList()">
      @if (!isBelowList()) {
        @if (!hasMenuOnly()) {
          <h1 class="visually-hidden">{{ current()?.label ?? 'sidebar.settings' | translate }}</h1>
        }
        <app-menus
          [attr.aria-label]="'sidebar.settings' | translate"
          [entries]="entries.desktopEntries()"
          [current]="current()?.menuId"
        />
      }
      <div><router-outlet /></div>
    </div>
    @if (!hasMenuOnly()) {
      <app-footer />
    }
  `,
  styles: ':host { display: block; }',
})
export class SettingsFrameComponent {
  /** Whether the frame is on the phone's settings page, which already has the menu. */
  readonly isBelowList = input(false);

  private readonly router = inject(Router);
  private readonly route = inject(ActivatedRoute);
  protected readonly entries = inject(SettingsEntriesService);

  private readonly address = computed(() => this.router.lastSuccessfulNavigation()?.finalUrl?.toString() ?? '');
  /** Whether the frame adds only the menu. The page then has its own heading and, if it needs one, its own footer. */
  protected readonly hasMenuOnly = computed(() => {
    // Read the address, so that this is computed again when the page changes: a route's snapshot isn't a signal.
    this.address();
    return !!this.route.snapshot.firstChild?.data['hasMenuOnly'];
  });
  protected readonly current = computed(() => {
    const path = pathOf(this.address());
    const isPermissions = PERMISSIONS_MENU.some(({ link }) => link === path);
    return SETTINGS_ENTRIES.find(({ url }) => (isPermissions ? SETTINGS_PAGES.healthData : path).startsWith(url));
  });
}
