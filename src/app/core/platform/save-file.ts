import type { MessagesService } from '../dialogs/messages.service';
import { phoneShell } from '../outside/phone-shell';

/**
 * How long the content of a download stays available. The browser reads it some time after the click, and doesn't
 * report when.
 */
const KEPT_MS = 60_000;

/** Saves a file as a download. The phone app can't do so, and offers the file to the phone's share sheet instead. */
export function saveFile(name: string, content: Blob, messages: MessagesService): void {
  if (phoneShell.isPresent) {
    const file = new File([content], name, { type: content.type });
    void import('./share-file/share-file').then(({ shareFile }) => shareFile(file, messages));
    return;
  }
  const link = document.createElement('a');
  link.href = URL.createObjectURL(content);
  link.download = name;
  link.click();
  setTimeout(() => URL.revokeObjectURL(link.href), KEPT_MS);
}
