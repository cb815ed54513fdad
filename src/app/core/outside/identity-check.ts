import { environment } from '#environment';
import { TranslateHolder } from '../language/translate-holder';
import { loadScript } from './load-script';

export interface IdentityCheck {
  /** Shows the check inside the container, which needs an id. */
  begin(token: string, container: HTMLElement, onComplete: () => void): Promise<void>;
}

declare global {
  interface Window {
    getidWebSdk?: { init(options: { apiUrl: string; jwt: string; containerId: string; onComplete: () => void }): void };
  }
}

const provider: IdentityCheck = {
  async begin(jwt, container, onComplete) {
    await loadScript(environment.IDENTITY_SCRIPT);
    window.getidWebSdk?.init({ apiUrl: environment.IDENTITY_API_URL, jwt, containerId: container.id, onComplete });
  },
};

/** Nobody is verified without a provider: the member is told whom to ask. */
const throughSupport: IdentityCheck = {
  async begin(_token, container) {
    container.textContent = TranslateHolder.instant('outside.identityThroughSupport', {
      email: environment.SUPPORT_EMAIL,
    });
  },
};

export const identityCheck = environment.IDENTITY_SCRIPT ? provider : throughSupport;
