import { inject } from '@angular/core';
import { type NavigationError, Router } from '@angular/router';
import { MessagesService } from '#core/dialogs/messages.service';
import { TranslateHolder } from '#core/language/translate-holder';
import { browserWindow } from '#core/platform/browser-window';

/**
 * Offers to retry a failed navigation. Usually, the page's code couldn't load, because the device is offline or a new
 * version has replaced the code.
 */
export async function explainFailedNavigation({ url }: NavigationError): Promise<void> {
  const [messages, router] = [inject(MessagesService), inject(Router)];
  const [title, advice, loadAnew] = ['failed', 'advice', 'loadAnew'].map((key) =>
    TranslateHolder.instant(`newPage.${key}`),
  );
  if (!(await messages.ask(advice!, title, loadAnew).answer)) return;
  // Load the address from the server only when online: otherwise, the member would just lose the current page.
  if (navigator.onLine) browserWindow.load(url);
  else void router.navigateByUrl(url);
}
