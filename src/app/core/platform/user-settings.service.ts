import { Service, signal } from '@angular/core';
import { USER_SETTINGS_MENU, UserSettingsMenuId } from '../constants/menus';
import { pathOf } from '../path-of';

/** The way back through the settings pages of a phone. */
@Service()
export class UserSettingsService {
  private travelingPath: string[] = [];

  /** The page, without its query, from which the member opened the settings. */
  mobileSettingsPageLaunchedFrom = '';
  readonly currentMenuItemId = signal<UserSettingsMenuId>(UserSettingsMenuId.UserProfileSettings);

  /** Takes the address, with its query, only if it is that of a settings page. */
  tryAddUrlToTravelingPath(address: string): boolean {
    const isSettingsPage = USER_SETTINGS_MENU.some(({ url }) => url === pathOf(address));
    if (isSettingsPage) this.travelingPath.push(address);
    return isSettingsPage;
  }

  popParentUrl(): string | undefined {
    return this.travelingPath.pop();
  }

  clear(): void {
    this.travelingPath = [];
  }
}
