import { loadableAddress } from './packaged-page';

/** Everything that leaves the running application goes through here, where tests can watch it. */
export const browserWindow = {
  /** Replaces the page by a fresh load of the address. */
  load: (url: string): void => location.assign(loadableAddress(url)),
  /** The same, without leaving the present address in the history. */
  replace: (url: string): void => location.replace(loadableAddress(url)),
  reload: (): void => (window.cordova ? browserWindow.replace(location.href) : location.reload()),
  /** "_blank" is the in-app browser of the phone app, "_system" the phone's own; in a browser both are a new tab. */
  open(url: string, target: '_blank' | '_system' = '_blank'): void {
    window.open(url, target, 'noopener,noreferrer');
  },
};
