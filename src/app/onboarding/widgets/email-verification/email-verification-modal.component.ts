import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { DialogHandle, DialogService, DisplayModal } from '#core/dialogs/dialog.service';

/** Tells a new member that a verification e-mail has been sent, and that the verification can wait. */
@Component({
  selector: 'lib-email-verification-modal',
  imports: [TranslatePipe],
  template: `
    <h2>{{ 'emailVerification.title' | translate }}</h2>
    <p>{{ 'emailVerification.info' | translate: { email: email() } }}</p>
    <p>{{ 'emailVerification.tip' | translate }}</p>
    <footer>
      <button type="button" class="btn btn-primary" (click)="displayModal()?.hide()">
        {{ 'animatedTooltip.gotIt' | translate }}
      </button>
    </footer>
  `,
  styles: 'p { overflow-wrap: anywhere; }',
})
export class EmailVerificationModalComponent {
  readonly displayModal = input<DisplayModal>();
  readonly email = input('');
}

export function emailConfirmationModal(
  modalService: DialogService,
  email: string,
): DialogHandle<EmailVerificationModalComponent> {
  return modalService.open(EmailVerificationModalComponent, { inputs: { email }, animated: false });
}
