/** The native shell of the phone app. */
export interface PhoneShell {
  readonly isPresent: boolean;
  /** Starts the application as soon as the device allows it. */
  launch(start: () => void): void;
}

declare global {
  interface Window {
    cordova?: { InAppBrowser?: { open: (url: string, target?: string, options?: string) => Window | null } };
  }
  interface Navigator {
    splashscreen?: { hide(): void };
  }
}

const nativeShell: PhoneShell = {
  isPresent: true,
  launch(start) {
    document.documentElement.classList.add('in-phone-shell');
    const onReady = () => {
      start();
      const browser = window.cordova?.InAppBrowser;
      if (browser) window.open = (url, target, options) => browser.open(String(url), target, options);
      navigator.splashscreen?.hide();
    };
    document.addEventListener('deviceready', onReady, { once: true });
  },
};

const plainBrowser: PhoneShell = { isPresent: false, launch: (start) => start() };

export const phoneShell = window.cordova ? nativeShell : plainBrowser;
