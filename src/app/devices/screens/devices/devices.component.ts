import { Component, computed, effect, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom, combineLatest, map, of, tap } from 'rxjs';
import { SETTINGS_PAGES } from '#core/constants/menus';
import { MessagesService } from '#core/dialogs/messages.service';
import { isTrue } from '#core/flag';
import { serverMessageOf } from '#core/http/failures';
import { Saving } from '#core/http/saving';
import { IconComponent } from '#core/icons/icon.component';
import { injectWayUp } from '#core/platform/way-up';
import { FeatureToggleService } from '#core/profile/feature-toggle.service';
import { UserProfileService } from '#core/profile/user-profile.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { WebStorageService } from '#core/session/web-storage.service';
import { BusyButtonComponent } from '#library/field/busy-button.component';
import { FooterComponent } from '#library/footer/footer.component';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { DeviceConnectionService } from '../../device-connection.service';
import { stateFor } from '../../exchange-states';
import { ScreenConnections } from '../../screen-connections';
import { type DeviceVendorKey, LISTED_VENDORS } from '../../vendors';
import { VendorEmblemComponent } from '../../widgets/vendor-emblem/vendor-emblem.component';
import { ConnectedButtonDirective } from './connected-button.directive';
import { GarminChipsComponent } from './garmin-chips.component';
import { lastSyncOf } from './last-sync';

/** The message keys for the hints in the rows of vendors that aren't connected. */
const HINTS: Partial<Record<DeviceVendorKey, string>> = {
  applewatch: 'connections.connectYourAppleWatch',
  zwift: 'connections.zwiftInformational',
  strava: 'connections.youllBeRedirectedToStravaToConnectYourAccount',
};

/** The wait before the list is read again: the back end needs a moment to remove a connection from it. */
const RELOAD_DELAY_MS = 1000;

/**
 * The page that lists platforms and partner apps with their connections. By default, most platforms send members back
 * to it.
 */
@Component({
  selector: 'app-devices',
  imports: [
    BusyButtonComponent,
    ConnectedButtonDirective,
    FooterComponent,
    GarminChipsComponent,
    IconComponent,
    LoadErrorComponent,
    TranslatePipe,
    VendorEmblemComponent,
  ],
  templateUrl: './devices.component.html',
  styles: `
    :host {
      display: block;
    }
    /* In a wider window the settings' menu stands beside it. */
    @media (max-width: 1239px) {
      :host {
        max-width: 944px;
        margin-inline: auto;
      }
    }
    .row > .notice {
      flex: 1;
    }
    /* The tick goes when the pointer arrives, and would take the pointer's events with it. */
    .btn-done > .icon {
      pointer-events: none;
    }
    /* The chips keep their one line; the time beside them wraps instead. */
    .list-item > .main:has(+ .last-sync) {
      flex-basis: auto;
    }
    .last-sync {
      flex: 1;
      text-align: right;
    }
    .skeleton {
      height: 960px;
      margin-block: var(--s2);
    }
    span.btn {
      cursor: default;
    }
  `,
})
export class DevicesComponent {
  private readonly service = inject(DeviceConnectionService);
  private readonly profiles = inject(UserProfileService);
  private readonly session = inject(LocalstorageService);
  private readonly messages = inject(MessagesService);
  private readonly router = inject(Router);
  private readonly toggles = inject(FeatureToggleService);
  /**
   * The vendors to list, and whether Suunto and COROS are available. Undefined until all toggles are known, since a row
   * that appeared later would move another row's button under the member's finger.
   */
  private readonly features = toSignal(
    combineLatest({
      vendors: combineLatest(
        LISTED_VENDORS.map(({ rowToggle }) => (rowToggle ? this.toggles.isFeatureToggled(rowToggle) : of(true))),
      ).pipe(map((isOn) => LISTED_VENDORS.filter((_, index) => isOn[index]))),
      isSuuntoActive: this.service.getSuuntoConnectionStatus(),
      isCorosActive: this.service.getCorosConnectionStatus(),
    }),
  );
  /** The vendor keys of the connections that are being removed. */
  private readonly ending = new Set<string>();

  protected readonly wayUp = injectWayUp();
  protected readonly profilePage = SETTINGS_PAGES.profile;
  protected readonly connections = new ScreenConnections({ route: SETTINGS_PAGES.devices });
  protected readonly declaring = new Saving();

  protected readonly showsBanner = computed(() => {
    const { deviceConnected, athleteDoNotHaveDevice } = this.session.athlete();
    return !isTrue(deviceConnected) && !isTrue(athleteDoNotHaveDevice) && !this.connections.hasAny();
  });

  protected readonly rows = computed(() => {
    const { vendors = [], isCorosActive, isSuuntoActive } = this.features() ?? {};
    return vendors.map((vendor) => {
      const connection = this.connections.devices()[vendor.key];
      return {
        ...vendor,
        isConnected: !!connection,
        isHeldBack: (vendor.key === 'coros' && !isCorosActive) || (vendor.key === 'suunto' && !isSuuntoActive),
        lastSync: connection && lastSyncOf(connection, this.session.athlete().prefDateFormat),
        hint: connection ? undefined : HINTS[vendor.key],
      };
    });
  });

  constructor() {
    this.service.renewProfile();
    const flags = inject(WebStorageService);
    effect(() => this.connections.isRead() && flags.set('device-added-first-time', !this.connections.hasAny()));
  }

  protected connect(key: DeviceVendorKey): void {
    this.connections.connect(key, stateFor(key, 'devices'));
  }

  protected async disconnect(key: string): Promise<void> {
    const connection = this.connections.devices()[key];
    if (!connection || this.ending.has(key) || !(await this.service.disconnectDevice(connection))) return;
    this.ending.add(key);
    try {
      await firstValueFrom(this.profiles.disconnectDevice(connection.vendor.id));
      this.connections.forget(key);
      setTimeout(() => this.connections.reload(), RELOAD_DELAY_MS);
    } catch (failure) {
      this.report(failure);
      // The connection may have been removed elsewhere, so read the list again.
      this.connections.reload();
    } finally {
      this.ending.delete(key);
    }
  }

  protected dontHaveDevice(): void {
    const remember = () => this.session.updateAthleteProfile({ athleteDoNotHaveDevice: true });
    this.declaring.run(() => this.profiles.dontHaveDevice(this.session.getMemberId()!).pipe(tap(remember)), {
      done: () => void this.router.navigateByUrl('/'),
      failed: (_text, cause) => this.report(cause),
    });
  }

  private report(failure: unknown): void {
    this.messages.defaultErrorModalMessage(serverMessageOf(failure));
  }
}
