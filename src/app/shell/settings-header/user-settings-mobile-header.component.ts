import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { USER_SETTINGS_MENU } from '#core/constants/menus';
import { MOBILE_SETTINGS_ROUTE } from '#core/constants/routes';
import { IconComponent } from '#core/icons/icon.component';
import { UserSettingsService } from '#core/platform/user-settings.service';
import { injectWayUp } from '#core/platform/way-up';
import { NavigationService } from '../navigation/navigation.service';

/** The top bar of the settings pages on phones. */
@Component({
  selector: 'app-user-settings-mobile-header',
  imports: [IconComponent, TranslatePipe],
  template: `
    <div class="row">
      <button
        type="button"
        class="btn btn-icon"
        [attr.aria-label]="'action.back' | translate"
        (click)="navigateToSettingPage()"
      >
        <svg appIcon="arrow-left" />
      </button>
    </div>
    <b>{{ headerTitle() | translate }}</b>
    <div class="row">
      <button type="button" class="btn" (click)="navigation.logout()">{{ 'sidebar.logout' | translate }}</button>
    </div>
  `,
  styles: ':host { margin: 0; padding: max(var(--s2), env(safe-area-inset-top)) var(--s1) 0; }',
  host: { class: 'bar', role: 'banner' },
})
export class UserSettingsMobileHeaderComponent {
  private readonly wayUp = injectWayUp();
  private readonly userSettingsService = inject(UserSettingsService);
  protected readonly navigation = inject(NavigationService);

  protected readonly headerTitle = computed(
    () => USER_SETTINGS_MENU.find(({ url }) => url === this.navigation.path())?.code ?? 'sidebar.settings',
  );

  protected navigateToSettingPage(): void {
    const path = this.navigation.path();
    if (path === MOBILE_SETTINGS_ROUTE) {
      this.userSettingsService.clear();
      this.wayUp(this.userSettingsService.mobileSettingsPageLaunchedFrom);
    } else {
      this.wayUp(this.getAppropriateUrlToMoveBack(path) ?? MOBILE_SETTINGS_ROUTE);
    }
  }

  private getAppropriateUrlToMoveBack(path: string): string | undefined {
    const parent = this.userSettingsService.popParentUrl();
    return parent?.split('?')[0] === path ? this.getAppropriateUrlToMoveBack(path) : parent;
  }
}
