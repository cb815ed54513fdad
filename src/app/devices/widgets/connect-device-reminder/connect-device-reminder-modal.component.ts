import { Component, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { IconComponent } from '#core/icons/icon.component';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';

/** The reminder to connect a device. Open it with `openConnectDeviceReminder`. The caller decides when to repeat it. */
@Component({
  selector: 'connect-device-reminder-modal',
  imports: [DialogHeadComponent, IconComponent, RouterLink, TranslatePipe],
  template: `
    <lib-dialog-head (close)="onDismiss()">
      <h2>
        {{ (isFirstReminder() ? 'connectdevice.howThingsAreGoing' : 'connectdevice.friendlyReminder') | translate }}
      </h2>
    </lib-dialog-head>
    <p>{{ (isFirstReminder() ? 'connectdevice.contentOfConnectDevice' : 'connectdevice.dataSync') | translate }}</p>
    <footer>
      <a class="btn btn-primary" routerLink="/user/devices" (click)="onDismiss()">
        <svg appIcon="plus" />{{ 'connectdevice.connectYourDevice' | translate }}
      </a>
    </footer>
    <button type="button" class="btn btn-block" (click)="onDismiss()">
      {{ 'connectdevice.remindMeLater' | translate }}
    </button>
  `,
})
export class ConnectDeviceReminderModalComponent {
  readonly isFirstReminder = input(false);
  readonly displayModal = input<DisplayModal>();

  onDismiss(): void {
    this.displayModal()?.hide();
  }
}
