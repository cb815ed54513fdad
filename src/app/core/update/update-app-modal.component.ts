import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '../icons/icon.component';
import { browserWindow } from '../platform/browser-window';

@Component({
  selector: 'app-update-app-modal',
  imports: [IconComponent, TranslatePipe],
  template: `
    <span>{{ 'appFooter.updateTheAppMessage' | translate }}</span>
    <button type="button" class="btn" (click)="updateApp()">
      <svg appIcon="refresh" />{{ 'appFooter.updateApp' | translate }}
    </button>
  `,
  host: { class: 'toast on-ink', role: 'status' },
})
export class UpdateAppModalComponent {
  updateApp(): void {
    browserWindow.reload();
  }
}
