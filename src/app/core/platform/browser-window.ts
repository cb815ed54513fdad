import { loadPackagedPage } from './packaged-page';

/** Loads and opens addresses without the router. Tests replace these functions. */
export const browserWindow = {
  /** Loads the address in place of the running application. */
  load: (url: string): void => void (loadPackagedPage(url) || location.assign(url)),
  /** Like `load`, but removes the present address from the history. */
  replace: (url: string): void => void (loadPackagedPage(url) || location.replace(url)),
  reload: (): void => void (loadPackagedPage(location.href) || location.reload()),
  /** "_blank" opens the phone app's in-app browser, "_system" the phone's own. In a browser, both open a new tab. */
  open(url: string, target: '_blank' | '_system' = '_blank'): void {
    window.open(url, target, 'noopener,noreferrer');
  },
};
