import { inject, Service } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { environment } from '#environment';
import { getOnboardingRoute } from '#core/common-utils';
import { moduleData } from '#core/module-data';
import { phoneShell } from '#core/outside/phone-shell';
import { SisterAppService } from '#core/outside/sister-app.service';
import { browserWindow } from '#core/platform/browser-window';
import { UserProfileService } from '#core/profile/user-profile.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { authorisationAddress, type Departure } from './authorisation-address';
import { noteOfStart } from './exchange-returns';
import { ONBOARD, stateToSend } from './exchange-states';
import { CONSENT_PAGE, type Platform } from './vendors';

/** Starts an authorisation exchange by sending the member to the platform. `DeviceConnectionService` completes it. */
@Service()
export class ExchangeStarter {
  private readonly profiles = inject(UserProfileService);
  private readonly session = inject(LocalstorageService);
  private readonly sisterApps = inject(SisterAppService);
  private readonly addresses = inject(moduleData);

  async start(vendor: Platform, { state: word, inApp, route, inNewWindow }: Departure): Promise<void> {
    const start = await firstValueFrom(this.profiles.addDeviceStart(vendor.exchange.id));
    const state = stateToSend(vendor.key, word, inApp);
    const url = authorisationAddress(
      vendor.key,
      start,
      { state, inApp, route },
      {
        callback: inNewWindow && !inApp ? location.origin : environment.DEVICES_CALLBACK_URL,
        own: location.origin,
        vantrix: this.addresses.vantrixURL,
        garminPage:
          environment.GARMIN_CONFIRM_URL || (this.addresses.baseApiUrl || this.addresses.korvidUrl) + CONSENT_PAGE,
      },
    );
    if (!url) throw new Error(`The back end gave no authorisation address for ${vendor.name}.`);

    const { unauthorizedTokenSecret, codeVerifier } = start;
    if (unauthorizedTokenSecret) this.session.setItem('unauthorizedTokenSecret', unauthorizedTokenSecret);
    if (codeVerifier) this.session.setItem('codeVerifier', codeVerifier);
    const deviceExchange = noteOfStart(vendor, state);
    // Don't ask for `inApp` here: it is also true in the in-app browser, where the first connection ends and the next one
    // can start. The shell isn't present there.
    if (!phoneShell.isPresent) {
      this.session.setItem('deviceExchange', deviceExchange);
      const opensWindow = inNewWindow && !this.session.isInAppBrowser();
      return opensWindow ? browserWindow.open(url) : browserWindow.load(url);
    }

    if (vendor.key === 'wahoo' && !(await this.signInAtVantrix())) return;
    // The in-app browser has its own storage, so its hand-over page gets everything needed to complete the connection.
    const handedOver = new URLSearchParams({
      authtokensecret: this.session.getItem('unauthorizedTokenSecret') ?? '',
      appshellflag: 'true',
      deviceExchange,
      ...(codeVerifier && { codeVerifier }),
    });
    phoneShell.openInAppBrowser(`${this.sisterApps.handOverUrl('Korvid', url)}&${handedOver}`, {
      exit: () => this.handleIABExit(word),
    });
  }

  /**
   * Opens the in-app browser to sign the member in to the race-planning application, to which Wahoo sends members back.
   * Resolves to false if the member closes the browser first.
   */
  private signInAtVantrix(): Promise<boolean> {
    const handOver = this.sisterApps.handOverUrl('Vantrix');
    if (!handOver) return Promise.resolve(true);
    return new Promise((done) =>
      phoneShell.openInAppBrowser(handOver, { loadstop: () => done(true), exit: () => done(false) }),
    );
  }

  /**
   * Restarts the application when the in-app browser closes, so that everything is read again: the application can't
   * know whether the member has connected the device there.
   */
  private handleIABExit(state: string): void {
    browserWindow.replace(location.origin + (state.includes(ONBOARD) ? getOnboardingRoute() : ''));
  }
}
