import { computed, inject, Service } from '@angular/core';
import { USER_SETTINGS_MENU, UserSettingsMenuId } from '#core/constants/menus';
import { phoneShell } from '#core/outside/phone-shell';
import { UserSettingsService } from '#core/platform/user-settings.service';
import { LocalstorageService } from '#core/session/localstorage.service';

export interface SettingsEntry {
  menuId: UserSettingsMenuId;
  url: string;
  /** A message key. */
  label: string;
}

/** The message keys for two pages whose names in the menus differ from those in the phone's top bar. */
const LABELS: Partial<Record<UserSettingsMenuId, string>> = {
  'my-bikes': 'sidebar.gear',
  connections: 'sidebar.connections',
};

export const SETTINGS_ENTRIES: SettingsEntry[] = USER_SETTINGS_MENU.map(({ menuId, url, code }) => ({
  menuId,
  url,
  label: LABELS[menuId] ?? code,
}));

/** The entries of the phone's and the desktop's settings menu, for the signed-in member. */
@Service()
export class SettingsEntriesService {
  private readonly session = inject(LocalstorageService);
  private readonly userSettings = inject(UserSettingsService);

  readonly phoneEntries = computed(() =>
    SETTINGS_ENTRIES.filter(({ menuId }) => menuId !== 'account-settings' || !this.session.isSecondaryCoachLogin()),
  );
  readonly desktopEntries = computed(() =>
    this.phoneEntries().filter(({ menuId }) => menuId !== 'connections' || !phoneShell.isPresent),
  );

  /** The entry that was tapped last, or the profile if the signed-in member doesn't have that entry. */
  readonly currentOnPhone = computed(() => {
    const tapped = this.userSettings.currentMenuItemId();
    return this.phoneEntries().some(({ menuId }) => menuId === tapped)
      ? tapped
      : UserSettingsMenuId.UserProfileSettings;
  });
}
