import { Component, computed, type ElementRef, inject, input, signal, viewChild } from '@angular/core';
import { outputFromObservable, toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { map } from 'rxjs';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { IconComponent } from '#core/icons/icon.component';
import { LocalstorageService } from '#core/session/localstorage.service';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { DeviceConnectionService } from '../../device-connection.service';
import { stateFor } from '../../exchange-states';
import { ScreenConnections } from '../../screen-connections';
import type { Vendor } from '../../vendors';
import { VendorEmblemComponent } from '../vendor-emblem/vendor-emblem.component';
import { ConnectFromThirdPartyAppComponent } from './connect-from-third-party-app.component';
import { tilesFor } from './device-tiles';

/** The onboarding checklist's dialog for connecting a first device. Open it with `openConnectADevice`. */
@Component({
  selector: 'lib-connect-a-device',
  imports: [
    ConnectFromThirdPartyAppComponent,
    DialogHeadComponent,
    IconComponent,
    TranslatePipe,
    VendorEmblemComponent,
  ],
  templateUrl: './connect-a-device.component.html',
  styleUrl: './connect-a-device.component.css',
})
export class ConnectADeviceComponent {
  private readonly service = inject(DeviceConnectionService);
  private readonly router = inject(Router);
  private readonly isRunQor = inject(LocalstorageService).isRunQor();
  private readonly connections = new ScreenConnections();
  private readonly heading = viewChild.required<ElementRef<HTMLElement>>('heading');
  private readonly chosen = signal<Vendor | undefined>(undefined);

  readonly displayModal = input<DisplayModal>();
  /** Emits when the connections may have changed. The checklist must then ask the back end if its step is complete. */
  readonly connectionsChanged = outputFromObservable(this.connections.changed);

  protected readonly devices = this.connections.devices;
  protected readonly deviceList = toSignal(
    this.service.getCorosConnectionStatus().pipe(map((isCorosOn) => tilesFor(this.isRunQor, isCorosOn))),
  );
  /** The chosen vendor. Undefined once it is connected, so that the tiles replace a partner app's explanation. */
  protected readonly selectedDevice = computed(() => {
    const vendor = this.chosen();
    return vendor && !this.devices()[vendor.key] ? vendor : undefined;
  });
  protected readonly showThirdPartyApp = signal(false);

  constructor() {
    this.service.renewProfile();
  }

  protected selectDevice(vendor: Vendor): void {
    if (this.devices()[vendor.key]) return;
    this.chosen.set(vendor);
    this.showThirdPartyApp.set(false);
  }

  protected connectDevice({ key, partner }: Vendor): void {
    if (partner) this.showThirdPartyApp.set(true);
    else this.connections.connect(key, stateFor(key, this.isRunQor ? 'runQorDialog' : 'dialog'), this.router.url);
  }

  protected showTiles(): void {
    this.showThirdPartyApp.set(false);
    this.heading().nativeElement.focus();
  }

  protected closeModal(): void {
    this.displayModal()?.hide();
  }
}
