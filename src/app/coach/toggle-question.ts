import { ConfirmationModalComponent } from '#core/dialogs/confirmation-modal.component';
import type { DialogService } from '#core/dialogs/dialog.service';
import { escapeHtml } from '#core/text';

export const TOGGLE_FAILED = 'Toggle Notification Status Failed.';

/** Asks before an athlete's notifications are switched. Closing the dialog in any other way is a no. */
export function confirmToggle(dialogs: DialogService, name: string, on: boolean): Promise<boolean> {
  const message =
    `<span lang="en">This will turn ${on ? 'on' : 'off'} all notifications for ${escapeHtml(name)}.<br>` +
    'Please click the button below to confirm.</span>';
  const dialog = dialogs.open(ConfirmationModalComponent, {
    inputs: { modalType: 'error', message, cancelBtnEnabled: true },
    panelClass: 'toggle-notification-modal',
  });
  return new Promise((answer) => {
    dialog.instance.confirmation.subscribe(answer);
    dialog.hidden.subscribe(() => answer(false));
  });
}
