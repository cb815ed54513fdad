import { Component, inject } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import type { UserSettingsMenuId } from '#core/constants/menus';
import { UserSettingsService } from '#core/platform/user-settings.service';
import { MenusComponent } from './menus.component';
import { SettingsEntriesService } from './settings-entries.service';

/** The phone's settings page: the menu, and below it the page of the entry that was tapped last. */
@Component({
  selector: 'app-mobile-settings',
  imports: [MenusComponent, RouterOutlet, TranslatePipe],
  template: `
    <h1 class="visually-hidden">{{ 'sidebar.settings' | translate }}</h1>
    <app-menus
      [attr.aria-label]="'sidebar.settings' | translate"
      [entries]="entries.phoneEntries()"
      [current]="entries.currentOnPhone()"
      (chosen)="setDetails($event)"
    />
    <div><router-outlet /></div>
  `,
  host: { class: 'stack' },
})
export class MobileSettingsComponent {
  private readonly userSettings = inject(UserSettingsService);
  protected readonly entries = inject(SettingsEntriesService);

  constructor() {
    this.userSettings.clear();
  }

  protected setDetails(menuId: UserSettingsMenuId): void {
    this.userSettings.currentMenuItemId.set(menuId);
  }
}
