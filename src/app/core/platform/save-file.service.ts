import { inject, Service } from '@angular/core';
import { MessagesService } from '../dialogs/messages.service';
import { phoneShell } from '../outside/phone-shell';
import { LocalstorageService } from '../session/localstorage.service';

/**
 * How long the content of a download stays available. The browser reads it some time after the click, and doesn't
 * report when.
 */
const KEPT_MS = 60_000;

@Service()
export class SaveFileService {
  private readonly messages = inject(MessagesService);
  private readonly session = inject(LocalstorageService);

  /**
   * Saves a file as a download. The phone app and its in-app browser can't do so, and offer the file to the phone's share
   * sheet instead.
   */
  save(name: string, content: Blob): void {
    if (phoneShell.isPresent || this.session.isInAppBrowser()) {
      const file = new File([content], name, { type: content.type });
      void import('./share-file/share-file').then(({ shareFile }) => shareFile(file, this.messages));
      return;
    }
    const link = document.createElement('a');
    link.href = URL.createObjectURL(content);
    link.download = name;
    link.click();
    setTimeout(() => URL.revokeObjectURL(link.href), KEPT_MS);
  }
}
