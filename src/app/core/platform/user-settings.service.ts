import { Service, signal } from '@angular/core';
import { USER_SETTINGS_MENU, UserSettingsMenuId } from '../constants/menus';
import { pathOf } from '../path-of';

/** Remembers which settings pages were opened on a phone, for the way back. */
@Service()
export class UserSettingsService {
  private travelingPath: string[] = [];

  /** The page, without its query, from which the member opened the settings. */
  mobileSettingsPageLaunchedFrom = '';
  readonly currentMenuItemId = signal<UserSettingsMenuId>(UserSettingsMenuId.UserProfileSettings);

  /** Adds the address, with its query, if it is a settings page's. Returns whether it was added. */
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
