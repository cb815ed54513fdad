import { inject } from '@angular/core';
import { type NavigationError, Router } from '@angular/router';
import { DialogService } from '#core/dialogs/dialog.service';
import { MessagesService } from '#core/dialogs/messages.service';

/** Offers to retry a failed navigation. */
export async function explainFailedNavigation({ url }: NavigationError): Promise<void> {
  const [messages, dialogs, router] = [inject(MessagesService), inject(DialogService), inject(Router)];
  if (!(await messages.askToLoadAnew())) return;
  // Load the address from the server only when online: otherwise, the member would just lose the current page.
  if (navigator.onLine) void dialogs.reloadPage(url);
  else void router.navigateByUrl(url);
}
