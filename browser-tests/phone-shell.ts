import type { Page } from '@playwright/test';

/** The native shell. `inApp` is its in-app browser, with the address and the target that it was last opened with. */
const SHELL = `window.inApp = new EventTarget();
  window.cordova = { InAppBrowser: { open: (url, target) => Object.assign(inApp, { url, target }) } };
  const listen = document.addEventListener.bind(document);
  document.addEventListener = (name, ...rest) => name === 'deviceready' ? setTimeout(rest[0]) : listen(name, ...rest);`;

/** Gives the phone build's pages a shell, or none, as in the in-app browser. */
export const provideShell = (page: Page, isPresent = true): Promise<unknown> =>
  page.route('**/cordova.js', (route) =>
    route.fulfill({ contentType: 'text/javascript', body: isPresent ? SHELL : '' }),
  );
