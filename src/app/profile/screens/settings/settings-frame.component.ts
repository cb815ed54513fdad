import { Component, computed, inject, input } from '@angular/core';
import { Router, RouterOutlet } from '@angular/router';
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
        @if (!addsMenuOnly()) {
          <h1 class="visually-hidden">{{ current()?.label ?? 'sidebar.settings' | translate }}</h1>
        }
        <app-menus
          [attr.aria-label]="'sidebar.settings' | translate"
          [entries]="entries.onDesktop()"
          [current]="current()?.menuId"
        />
      }
      <div><router-outlet /></div>
    </div>
    @if (!addsMenuOnly()) {
      <app-footer />
    }
  `,
  styles: ':host { display: block; }',
})
export class SettingsFrameComponent {
  /** On the phone's settings page, which has the menu already. */
  readonly isBelowList = input(false);
  /** The page has a heading of its own, and a footer if it wants one. */
  readonly addsMenuOnly = input(false);

  private readonly router = inject(Router);
  protected readonly entries = inject(SettingsEntriesService);

  protected readonly current = computed(() => {
    const path = pathOf(this.router.lastSuccessfulNavigation()?.finalUrl?.toString() ?? '');
    const isPermissions = PERMISSIONS_MENU.some(({ link }) => link === path);
    return SETTINGS_ENTRIES.find(({ url }) => (isPermissions ? SETTINGS_PAGES.healthData : path).startsWith(url));
  });
}
