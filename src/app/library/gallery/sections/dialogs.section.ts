import { Component, inject } from '@angular/core';
import { CommonUtils } from '#core/common-utils';
import type { ModalType } from '#core/dialogs/confirmation-modal.component';
import { DialogService } from '#core/dialogs/dialog.service';
import { ToastService } from '#core/toast/toast.service';

@Component({
  selector: 'lib-dialogs-section',
  template: `
    @for (type of types; track type) {
      <button type="button" class="btn btn-default" (click)="open(type)">Dialog: {{ type }}</button>
    }
    <button type="button" class="btn btn-default" (click)="openErrorCard()">Error card</button>
    <button type="button" class="btn btn-default" (click)="toasts.show('Session saved')">Toast</button>
    <button type="button" class="btn btn-default" (click)="toasts.show('Not saved', 'error')">Error toast</button>
  `,
  host: { class: 'samples' },
})
export class DialogsSection {
  private readonly dialogs = inject(DialogService);
  protected readonly toasts = inject(ToastService);
  protected readonly types: ModalType[] = ['warning', 'success', 'error', 'info', 'loading'];

  protected open(type: ModalType): void {
    CommonUtils.modalMessage('Move session', 'It moves to <b>Friday</b>.', type, this.dialogs, '', type === 'loading');
  }

  protected openErrorCard(): void {
    CommonUtils.defaultErrorModalMessage(this.dialogs);
  }
}
