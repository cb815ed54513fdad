import { CommonUtils } from '#core/common-utils';
import type { DialogService } from '#core/dialogs/dialog.service';

/** A question, as markup, whose answer is no however else the dialog closes. */
export function askToConfirm(dialogs: DialogService, message: string, title = '') {
  const dialog = CommonUtils.modalMessage(title, message, 'warning', dialogs).modalRef;
  const answer = new Promise<boolean>((resolve) => {
    dialog.instance.confirmation.subscribe(resolve);
    dialog.hidden.subscribe(() => resolve(false));
  });
  return { dialog, answer };
}
