import { Component, computed, inject, input, output, signal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { MessagesService } from '#core/dialogs/messages.service';
import { serverMessageOf } from '#core/http/failures';
import { Saving } from '#core/http/saving';
import { IconComponent } from '#core/icons/icon.component';
import type { AddDeviceResult } from '#core/profile/account.records';
import { FeatureToggleService } from '#core/profile/feature-toggle.service';
import type { SegmentType } from '#core/profile/profile.records';
import { UserProfileService } from '#core/profile/user-profile.service';
import { BusyButtonComponent } from '#library/field/busy-button.component';
import { canBeSource, type DeviceVendorKey, displayNameOf, vendorNamed, ZWIFT_TOGGLE } from '../../vendors';

export type MessageModalType = 'success' | 'error' | 'devices-success';

const GOOD = { title: 'success', icon: 'circle-check', tone: 'success' } as const;
const BAD = { icon: 'circle-x', tone: 'danger', button: 'action.dismiss' } as const;
const LOOKS = {
  success: { ...GOOD, button: 'action.ok' },
  'devices-success': { ...GOOD, button: 'action.confirm' },
  error: { ...BAD, title: 'error.title' },
};
const OTHER_LOOK = { ...BAD, title: 'connectADevice.errorMessage' };

const ORDER_OF_SAVING: SegmentType[] = ['BIKE', 'RUN', 'SWIM'];

/** The dialog with the result of connecting a device. It can offer to make the device a primary data source. */
@Component({
  selector: 'app-message-modal',
  imports: [BusyButtonComponent, IconComponent, TranslatePipe],
  templateUrl: './message-modal.component.html',
  styles: `
    p {
      overflow-wrap: anywhere;
    }
    .sources {
      display: grid;
      gap: var(--s3);
      margin-top: var(--s4);
      text-align: left;
    }
    i {
      display: block;
      font-size: 0.9em;
      color: var(--text-muted);
    }
    :host > footer > .btn {
      flex: 1;
    }
  `,
})
export class MessageModalComponent {
  readonly displayModal = input<DisplayModal>();
  /** A `MessageModalType`, in upper or lower case. Any other value shows a general error. */
  readonly modalType = input('');
  /** The message as HTML, which is sanitised. */
  readonly message = input<string>();
  /** These three replace the title, button label and button style that belong to the type. The first two are markup. */
  readonly modalTitle = input<string>();
  readonly btnSuccAndErrorText = input<string>();
  readonly btnSuccAndErrorStyle = input<string>();
  /** These two are only for the type "devices-success". */
  readonly fullDeviceData = input<AddDeviceResult>();
  readonly connectingDevice = input<DeviceVendorKey>();
  /** Emits true when the member presses the button, unless the button saves a choice of data sources. */
  readonly confirmation = output<boolean>();

  private readonly profiles = inject(UserProfileService);
  private readonly toggles = inject(FeatureToggleService);
  private readonly messages = inject(MessagesService);
  private readonly saving = new Saving();
  private readonly isZwiftOn = rxResource({
    params: () => this.connectingDevice() === 'zwift' || undefined,
    stream: () => this.toggles.isFeatureToggled(ZWIFT_TOGGLE),
  });

  readonly isLoading = this.saving.pending;
  protected readonly look = computed(
    () => new Map(Object.entries(LOOKS)).get(this.modalType().toLowerCase()) ?? OTHER_LOOK,
  );
  protected readonly checkedSegments = signal<Partial<Record<SegmentType, boolean>>>({});
  protected readonly sources = computed(() => {
    const vendor = vendorNamed(this.connectingDevice());
    return (this.fullDeviceData()?.defaultDevices ?? [])
      .filter(({ segmentType }) => canBeSource(vendor, segmentType, !!this.isZwiftOn.value()))
      .map(({ segmentType, vendorName }) => ({
        segmentType,
        discipline: `sessionType.${segmentType.toLowerCase()}`,
        current: displayNameOf(vendorName),
      }));
  });

  protected changeDefaultDevice(segment: SegmentType): void {
    this.checkedSegments.update((checked) => ({ ...checked, [segment]: !checked[segment] }));
  }

  protected decision(): void {
    const connected = this.fullDeviceData();
    if (!connected?.defaultDevicesExisted) {
      this.confirmation.emit(true);
      return this.closeModal();
    }
    const chosen = ORDER_OF_SAVING.filter((segment) => this.checkedSegments()[segment]);
    const segmentDevices = chosen.map((segmentType) => ({ deviceId: connected.newlyGeneratedId!, segmentType }));
    this.saving.run(() => this.profiles.updateDefaultDevice(segmentDevices), {
      done: () => this.closeModal(),
      failed: (_text, cause) => {
        this.closeModal();
        this.messages.defaultErrorModalMessage(serverMessageOf(cause));
      },
    });
  }

  private closeModal(): void {
    this.displayModal()?.hide();
  }
}
