/*
 * Offers one button per dialog type, plus buttons for the error card and the toasts. It keeps no
 * state and passes each click on to the message or toast service.
 */
import { Component, inject } from '@angular/core';
import type { ModalType } from '#core/dialogs/confirmation-modal.component';
import { MessagesService } from '#core/dialogs/messages.service';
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
  private readonly messages = inject(MessagesService);
  protected readonly toasts = inject(ToastService);
  /**
   * Serves as the list of buttons and as the argument for `open`, so a type added here gets its
   * button without other changes.
   */
  protected readonly types: ModalType[] = ['warning', 'success', 'error', 'info', 'loading'];

  /**
   * Uses the same texts for each type, so that the samples differ by type and not by wording. The
   * message contains markup. Cancel is enabled for 'loading' only.
   */
  protected open(type: ModalType): void {
    this.messages.modalMessage({
      modalTitle: 'Move session',
      message: 'It moves to <b>Friday</b>.',
      modalType: type,
      successBtnTxt: '',
      cancelBtnEnabled: type === 'loading',
    });
  }

  protected openErrorCard(): void {
    this.messages.defaultErrorModalMessage();
  }
}
