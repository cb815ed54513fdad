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

/** The first half of an authorisation exchange, for `DeviceConnectionService`: it sends the member to the platform. */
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
    if (!inApp) {
      this.session.setItem('deviceExchange', deviceExchange);
      return inNewWindow ? browserWindow.open(url) : browserWindow.load(url);
    }

    if (vendor.key === 'wahoo' && !(await this.signInAtVantrix())) return;
    // The in-app browser has a storage of its own, so the hand-over page is given all that the return needs.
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
   * Wahoo returns to the race-planning application, where the in-app browser must be signed in beforehand.
   * False when the member closes it first.
   */
  private signInAtVantrix(): Promise<boolean> {
    const handOver = this.sisterApps.handOverUrl('Vantrix');
    if (!handOver || !phoneShell.isPresent) return Promise.resolve(true);
    return new Promise((done) =>
      phoneShell.openInAppBrowser(handOver, { loadstop: () => done(true), exit: () => done(false) }),
    );
  }

  /** The exchange has ended out of sight, so the application starts again and reads everything anew. */
  private handleIABExit(state: string): void {
    browserWindow.replace(location.origin + (state.includes(ONBOARD) ? getOnboardingRoute() : ''));
  }
}
