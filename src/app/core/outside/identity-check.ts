import { environment } from '#environment';
import type { IdVerificationToken } from '../profile/account.records';
import { loadScript } from './load-script';

export interface IdentityCheck {
  /** Shows the identity check inside the container element, which must have an id. */
  begin(token: IdVerificationToken, container: HTMLElement, onComplete: (applicationId: string) => void): Promise<void>;
}

interface ProviderOptions {
  apiUrl: string;
  jwt: string;
  containerId: string;
  flowName: string;
  onComplete(result: { applicationId: string }): void;
  onFail(): void;
}

declare global {
  interface Window {
    getidWebSdk?: { init(options: ProviderOptions): void };
  }
}

const provider: IdentityCheck = {
  async begin({ apiUrl, token, flowName }, container, onComplete) {
    await loadScript(environment.IDENTITY_SCRIPT);
    if (!window.getidWebSdk) throw new Error('The script of the identity check has brought no check');
    window.getidWebSdk.init({
      apiUrl,
      jwt: token,
      containerId: container.id,
      flowName,
      onComplete: ({ applicationId }) => onComplete(applicationId),
      // The provider shows its failures itself.
      onFail: () => undefined,
    });
  },
};

const standIn: IdentityCheck = {
  begin: async (...start) => (await import('./identity-stand-in')).drawStandIn(...start),
};

export const identityCheck = environment.IDENTITY_SCRIPT ? provider : standIn;
