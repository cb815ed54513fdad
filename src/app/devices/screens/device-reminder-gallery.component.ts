import { Component, inject } from '@angular/core';
import { DialogService } from '#core/dialogs/dialog.service';
import { openConnectDeviceReminder } from '../device-prompts';

/** Both forms of the reminder. For developers: its own texts are not translated. */
@Component({
  selector: 'app-device-reminder-gallery',
  template: `
    <h1>Device reminder</h1>
    <div class="row">
      <button type="button" class="btn btn-primary" (click)="open(true)">First reminder</button>
      <button type="button" class="btn btn-primary" (click)="open(false)">Later reminder</button>
    </div>
  `,
  styles: 'h1 { padding-top: var(--s5); }',
  host: { class: 'page stack' },
})
export class DeviceReminderGalleryComponent {
  private readonly dialogs = inject(DialogService);

  protected open(isFirstReminder: boolean): void {
    void openConnectDeviceReminder(this.dialogs, isFirstReminder);
  }
}
