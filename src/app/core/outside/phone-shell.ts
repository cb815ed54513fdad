import { environment } from '#environment';
import { browserWindow } from '../platform/browser-window';
import { openPackagedPage } from '../platform/packaged-page';

/** "loadstop" is sent after each page load, "exit" when the member closes the in-app browser. */
type InAppBrowserEvents = Partial<Record<'loadstop' | 'exit', () => void>>;

/** The native shell of the phone app. */
export interface PhoneShell {
  readonly isPresent: boolean;
  /** Starts the application as soon as the device is ready. */
  launch(start: () => void): void;
  /** Opens the in-app browser. Without a shell, opens a new window instead, which sends no events. */
  openInAppBrowser(url: string, events: InAppBrowserEvents): void;
  /** Closes the application, as a back button does on its first page. */
  exit(): void;
}

declare global {
  interface Window {
    cordova?: { InAppBrowser?: { open: (url: string, target?: string, options?: string) => Window | null } };
  }
  interface Navigator {
    splashscreen?: { hide(): void };
    app?: { exitApp?(): void };
  }
}

/**
 * Converts the arguments of `window.open` for the phone's shell. Relative addresses lead to the public site, since
 * other browsers can't open the web view's pages. Options that don't have the form "name=value" are dropped: they make
 * the shell fail.
 */
function forShell(url: string | URL, target?: string, options?: string): [string, string?, string?] {
  return [new URL(url, environment.KORVID_URL).href, target, options?.includes('=') ? options : undefined];
}

const nativeShell: PhoneShell = {
  isPresent: true,
  launch(start) {
    document.documentElement.classList.add('in-phone-shell');
    const onReady = () => {
      openPackagedPage();
      start();
      const browser = window.cordova?.InAppBrowser;
      if (browser) window.open = (url = '', target, options) => browser.open(...forShell(url, target, options));
      navigator.splashscreen?.hide();
    };
    document.addEventListener('deviceready', onReady, { once: true });
  },
  openInAppBrowser(url, events) {
    const browser = window.open(url, '_blank', 'closebuttoncaption=Close');
    for (const [name, listener] of Object.entries(events)) browser?.addEventListener(name, listener);
  },
  exit: () => navigator.app?.exitApp?.(),
};

const plainBrowser: PhoneShell = {
  isPresent: false,
  launch: (start) => start(),
  openInAppBrowser: (url) => browserWindow.open(url),
  exit: () => undefined,
};

export const phoneShell = window.cordova ? nativeShell : plainBrowser;
