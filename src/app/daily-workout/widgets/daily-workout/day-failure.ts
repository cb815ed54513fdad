import { CommonUtils } from '#core/common-utils';
import type { DialogService } from '#core/dialogs/dialog.service';
import { serverMessageOf } from '#core/http/failures';
import { TranslateHolder } from '#core/language/translate-holder';

/** No day holds the session that was asked for. */
export class SessionRemovedError extends Error {}

export function tellDayFailure(dialogs: DialogService, failure: unknown): void {
  const text = failure instanceof SessionRemovedError ? 'dayPage.sessionRemoved' : 'dayPage.dayNotLoaded';
  CommonUtils.defaultErrorModalMessage(dialogs, serverMessageOf(failure) ?? TranslateHolder.instant(text));
}
