import { environment } from '#environment';
import { browserWindow } from '../platform/browser-window';
import { loadScript } from './load-script';

export interface HelpDesk {
  start(): void;
  /** Lets the member write to support. */
  open(): void;
  /** Shows or hides the button that opens the help desk, even if the button only loads later. */
  showLauncher(shown: boolean): void;
}

const supportMail: HelpDesk = {
  start: () => undefined,
  open: () => browserWindow.load(`mailto:${environment.SUPPORT_EMAIL}`),
  showLauncher: () => undefined,
};

const widget: HelpDesk = {
  start() {
    loadScript(environment.HELP_DESK_SCRIPT, { id: 'ze-snippet' }).catch((failure) => console.warn(String(failure)));
  },
  open() {
    const launcher = document.querySelector<HTMLIFrameElement>('iframe#launcher');
    const button = launcher?.contentDocument?.querySelector<HTMLElement>('.u-userLauncherColor');
    if (button) button.click();
    else supportMail.open();
  },
  showLauncher(shown) {
    document.body.classList.toggle('hides-help-launcher', !shown);
  },
};

export const helpDesk = environment.HELP_DESK_SCRIPT ? widget : supportMail;
