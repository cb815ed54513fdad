import { ConfirmationModalComponent } from '#core/dialogs/confirmation-modal.component';
import type { DialogService } from '#core/dialogs/dialog.service';
import { escapeHtml } from '#core/text';

export const TOGGLE_FAILED = 'Toggle Notification Status Failed.';

/**
 * Asks the coach to confirm that the notifications about an athlete's activity should be turned on or off, as `on`
 * says.
 */
export function confirmToggle(dialogs: DialogService, name: string, on: boolean): Promise<boolean> {
  return confirm(dialogs, `turn ${on ? 'on' : 'off'} all notifications for ${escapeHtml(name)}`);
}

/** Asks whether to mark all notifications as read, including those that the list doesn't show. */
export function confirmMarkAll(dialogs: DialogService, count: number): Promise<boolean> {
  const all = count === 1 ? 'the one unread notification' : `all ${count} unread notifications`;
  return confirm(dialogs, `mark ${all} as read, in every tab`);
}

/** Asks for confirmation. Resolves to false if the dialog is closed without an answer. */
function confirm(dialogs: DialogService, effect: string): Promise<boolean> {
  const message = `<span lang="en">This will ${effect}.<br>Please click the button below to confirm.</span>`;
  const dialog = dialogs.open(ConfirmationModalComponent, {
    inputs: { modalType: 'error', message, cancelBtnEnabled: true },
    panelClass: 'toggle-notification-modal',
  });
  return new Promise((answer) => {
    dialog.instance.confirmation.subscribe(answer);
    dialog.hidden.subscribe(() => answer(false));
  });
}
