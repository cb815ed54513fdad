import { Service, signal } from '@angular/core';
import { USER_SETTINGS_MENU, UserSettingsMenuId } from '../constants/menus';
import { pathOf } from '../path-of';

/** Remembers which settings pages the member has opened on a phone, so that the back arrow can return to them. */
@Service()
export class UserSettingsService {
  private travelingPath: string[] = [];

  /** The page, without its query, from which the member opened the settings. */
  mobileSettingsPageLaunchedFrom = '';
  readonly currentMenuItemId = signal<UserSettingsMenuId>(UserSettingsMenuId.UserProfileSettings);

  /** Remembers an address, with its query, if it belongs to a settings page. Returns whether it does. */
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
