import type { FailureReport } from '#core/dialogs/dialog.service';
import type { MessagesService } from '#core/dialogs/messages.service';
import { serverMessageOf } from '#core/http/failures';
import { TranslateHolder } from '#core/language/translate-holder';

/** Thrown if a requested session doesn't exist, for example because it was deleted. */
export class SessionRemovedError extends Error {}

export function tellDayFailure(messages: MessagesService, failure: unknown): FailureReport | undefined {
  const text = failure instanceof SessionRemovedError ? 'dayPage.sessionRemoved' : 'dayPage.dayNotLoaded';
  return messages.defaultErrorModalMessage(serverMessageOf(failure) ?? TranslateHolder.instant(text));
}
