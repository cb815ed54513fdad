import { Component, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogService } from '../dialogs/dialog.service';
import { IconComponent } from '../icons/icon.component';

@Component({
  selector: 'app-update-app-modal',
  imports: [IconComponent, TranslatePipe],
  template: `
    <span>{{ 'appFooter.updateTheAppMessage' | translate }}</span>
    <button type="button" class="btn" (click)="updateApp()">
      <svg appIcon="refresh" />{{ 'appFooter.updateApp' | translate }}
    </button>
  `,
  styles: `
    /* On a phone, the toast would cover the question. It isn't hidden, so that the focus can return to its button. */
    :host(.is-asking) {
      opacity: 0;
      pointer-events: none;
    }
  `,
  host: { class: 'toast on-ink', role: 'status', '[class.is-asking]': 'isAsking()' },
})
export class UpdateAppModalComponent {
  private readonly dialogs = inject(DialogService);
  protected readonly isAsking = signal(false);

  async updateApp(): Promise<void> {
    if (this.isAsking()) return;
    this.isAsking.set(true);
    await this.dialogs.reloadPage();
    this.isAsking.set(false);
  }
}
