import type { MessagesService } from '../../dialogs/messages.service';
import { TranslateHolder } from '../../language/translate-holder';
import { phoneShell } from '../../outside/phone-shell';
import { escapeHtml } from '../../text';
import { browserWindow } from '../browser-window';
import './i18n/texts';

/**
 * Opens the phone's share sheet, in which the member can save the file. If the web view has no share sheet, as on
 * Android, offers to open the present page in the phone's own browser. The in-app browser can't open another browser, so
 * it only gives the advice.
 */
export async function shareFile(file: File, messages: MessagesService, isSecondTry = false): Promise<void> {
  const text = (key: string) => TranslateHolder.instant(`shareFile.${key}`);
  const offer = (title: string, message: string, button: string, accept: () => void) =>
    messages
      .modalMessage({
        modalTitle: text(title),
        message,
        modalType: 'info',
        successBtnTxt: button,
        cancelBtnEnabled: true,
      })
      .modalRef.instance.confirmation.subscribe((isAccepted) => isAccepted && accept());

  const content = { files: [file] };
  const failure = navigator.canShare?.(content)
    ? await navigator.share(content).then(
        () => undefined,
        ({ name }: DOMException) => name,
      )
    : 'NotSupportedError';
  if (!failure || failure === 'AbortError') return;
  // The share sheet only opens soon after a press. If the file has taken longer to arrive, ask for another press.
  if (failure === 'NotAllowedError' && !isSecondTry)
    offer('ready', escapeHtml(file.name), text('save'), () => void shareFile(file, messages, true));
  else
    offer('impossible', text('advice'), phoneShell.isPresent ? text('openBrowser') : 'noButton', () =>
      browserWindow.open(location.pathname + location.search, '_system'),
    );
}
