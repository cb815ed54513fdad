import { loadPackagedPage } from './packaged-page';

/** Everything that leaves the running application goes through here, where tests can watch it. */
export const browserWindow = {
  /** Replaces the page by a fresh load of the address. */
  load: (url: string): void => void (loadPackagedPage(url) || location.assign(url)),
  /** The same, without leaving the present address in the history. */
  replace: (url: string): void => void (loadPackagedPage(url) || location.replace(url)),
  reload: (): void => void (loadPackagedPage(location.href) || location.reload()),
  /** "_blank" is the in-app browser of the phone app, "_system" the phone's own; in a browser both are a new tab. */
  open(url: string, target: '_blank' | '_system' = '_blank'): void {
    window.open(url, target, 'noopener,noreferrer');
  },
};
