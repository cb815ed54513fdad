import { inject } from '@angular/core';
import { type NavigationError, Router } from '@angular/router';
import { MessagesService } from '#core/dialogs/messages.service';
import { TranslateHolder } from '#core/language/translate-holder';
import { browserWindow } from '#core/platform/browser-window';

/** As a rule a page's code could not be fetched: the network is gone, or a new version has replaced the file. */
export async function explainFailedNavigation({ url }: NavigationError): Promise<void> {
  const [messages, router] = [inject(MessagesService), inject(Router)];
  const [title, advice, loadAnew] = ['failed', 'advice', 'loadAnew'].map((key) =>
    TranslateHolder.instant(`newPage.${key}`),
  );
  if (!(await messages.ask(advice!, title, loadAnew).answer)) return;
  // Without a network a fresh start would cost the page that is there.
  if (navigator.onLine) browserWindow.load(url);
  else void router.navigateByUrl(url);
}
