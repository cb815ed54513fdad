import { Component } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';

/** The card that invites an athlete to connect a device. Show it while `isDevicePromptDue` returns true. */
@Component({
  selector: 'app-connect-devices',
  imports: [IconComponent, RouterLink, TranslatePipe],
  template: `
    <p class="small">{{ 'connectdevice.remindConnectYourDeviceMessage' | translate }}</p>
    <a class="btn btn-default" routerLink="/user/devices">
      <svg appIcon="plus" />{{ 'connectdevice.connectYourDevice' | translate }}
    </a>
  `,
  styles: ':host { display: grid; gap: var(--s3); }',
  host: { class: 'card' },
})
export class ConnectDevicesComponent {}
