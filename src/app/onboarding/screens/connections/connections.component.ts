import { Component, computed, inject, type Signal, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { Saving } from '#core/http/saving';
import { IconComponent } from '#core/icons/icon.component';
import { ViewportService } from '#core/platform/viewport.service';
import { FeatureToggleService } from '#core/profile/feature-toggle.service';
import { DeviceConnectionService } from '#devices/device-connection.service';
import { stateFor } from '#devices/exchange-states';
import { ScreenConnections } from '#devices/screen-connections';
import { type DeviceVendorKey, type Vendor, vendorsIn } from '#devices/vendors';
import { VendorEmblemComponent } from '#devices/widgets/vendor-emblem/vendor-emblem.component';
import { BusyButtonComponent, SaveErrorComponent } from '#library/field/form-parts';
import { OnboardService } from '#sign-in/onboard.service';
import { OnboardWrapperComponent } from '#sign-in/widgets/page-frame/onboard-wrapper.component';

const RETURN_PATH = '/onboard/connections';
const NEXT_STEP = '/onboard/performance/swim';

// prettier-ignore
const OFFERED = vendorsIn({
  garmin: true, polar: true, applewatch: true, wahoo: true, suunto: true, fitbit: true, strava: true, mapmyride: true,
  fulgaz: true, trainerroad: true, rouvy: true, formswim: true, coros: true,
  zwift: false, fuelin: false,
});

/**
 * Returns a vendor's name. Our app on the Apple Watch is listed as "Apple Watch", since a new member doesn't know the
 * app's name yet.
 */
const nameOf = ({ key, name }: Vendor) => (key === 'applewatch' ? 'Apple Watch' : name);

/** The device step of the step-by-step onboarding. */
@Component({
  selector: 'app-connections',
  imports: [BusyButtonComponent, IconComponent, OnboardWrapperComponent, SaveErrorComponent, VendorEmblemComponent],
  templateUrl: './connections.component.html',
  styleUrls: ['../step-page.css', './connections.component.css'],
})
export class ConnectionsComponent {
  private readonly service = inject(DeviceConnectionService);
  private readonly onboard = inject(OnboardService);
  private readonly router = inject(Router);
  private readonly connections = new ScreenConnections({ route: RETURN_PATH });
  private readonly toggles: Partial<Record<DeviceVendorKey, Signal<boolean | undefined>>> = {
    suunto: toSignal(this.service.getSuuntoConnectionStatus()),
    coros: toSignal(this.service.getCorosConnectionStatus()),
    fitbit: toSignal(inject(FeatureToggleService).isFeatureToggled('FITBIT-DEVICE-INTEGRATION')),
  };

  protected readonly isMobile = inject(ViewportService).isMobile;
  protected readonly saving = new Saving();
  protected readonly devices = this.connections.devices;
  protected readonly isAtLeastOneConnection = this.connections.hasAny;
  /** Whether the list of devices is scrolled to its end on a phone. The page then shows another title. */
  protected readonly changeTitle = signal(false);
  protected readonly vendors = computed(() =>
    OFFERED.filter(({ key }) => !this.toggles[key] || this.toggles[key]()).map((vendor) => ({
      key: vendor.key,
      name: nameOf(vendor),
    })),
  );

  constructor() {
    this.service.renewProfile();
  }

  protected pickConnection(key: DeviceVendorKey): void {
    this.connections.connect(key, stateFor(key, 'onboardingStep'), RETURN_PATH);
  }

  protected onConnectionsScroll({ clientHeight, scrollTop, scrollHeight }: HTMLElement): void {
    // Allow for 1 px: `scrollTop` has fractions, while the two heights are rounded.
    this.changeTitle.set(this.isMobile() && clientHeight + scrollTop >= scrollHeight - 1);
  }

  protected nextStep(): void {
    this.saving.run(() => this.onboard.setOnboardingStatus('SKIP_OR_CONNECT_DEVICE', NEXT_STEP), {
      done: () => void this.router.navigateByUrl(NEXT_STEP),
    });
  }
}
