import { inject } from '@angular/core';
import { type NavigationError, Router } from '@angular/router';
import { MessagesService } from '#core/dialogs/messages.service';
import { browserWindow } from '#core/platform/browser-window';

/** Offers to retry a failed navigation. */
export async function explainFailedNavigation({ url }: NavigationError): Promise<void> {
  const [messages, router] = [inject(MessagesService), inject(Router)];
  if (!(await messages.askToLoadAnew())) return;
  // Load the address from the server only when online: otherwise, the member would just lose the current page.
  if (navigator.onLine) browserWindow.load(url);
  else void router.navigateByUrl(url);
}
