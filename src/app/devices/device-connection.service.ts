import { ErrorHandler, inject, Service } from '@angular/core';
import { type ParamMap, Router } from '@angular/router';
import { catchError, EMPTY, firstValueFrom, map, type Observable } from 'rxjs';
import { DialogService, type DisplayModal } from '#core/dialogs/dialog.service';
import { MessagesService } from '#core/dialogs/messages.service';
import { isTrue } from '#core/flag';
import { cameFromBackEnd, serverMessageOf } from '#core/http/failures';
import { OnceOnly } from '#core/http/once-only';
import { TranslationService } from '#core/language/translation.service';
import { pathOf } from '#core/path-of';
import type { AddDeviceResult, DeviceConnection } from '#core/profile/account.records';
import { FeatureToggleService } from '#core/profile/feature-toggle.service';
import { UserProfileService } from '#core/profile/user-profile.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { MemberSubject } from '#core/session/member-subject';
import { escapeHtml } from '#core/text';
import { type Grant, isNoted, RETURN_PARAMETERS, returnIn } from './exchange-returns';
import { ExchangeStarter } from './exchange-starter';
import { type DeviceVendorKey, displayNameOf, vendorNamed } from './vendors';
import { MessageModalComponent, type MessageModalType } from './widgets/message-modal/message-modal.component';
import { ConnectFromThirdPartyModalComponent } from './widgets/partner-app/connect-from-third-party-modal.component';

/** The connections by vendor key. The key of a vendor that `vendors.ts` doesn't list is its name in lower case. */
export type DeviceConnectionMap = Partial<Record<string, DeviceConnection>>;

export interface ReturnOptions {
  /** The page to open once the connection is made or declined. By default, the member stays on the present page. */
  route?: string;
  /** Whether the message after a success may offer to make the device a primary data source. True by default. */
  offersSources?: boolean;
}

/** Reads the member's connections and makes new ones. Screens usually do this through a `ScreenConnections`. */
@Service()
export class DeviceConnectionService {
  private readonly profiles = inject(UserProfileService);
  private readonly toggles = inject(FeatureToggleService);
  private readonly session = inject(LocalstorageService);
  private readonly starter = inject(ExchangeStarter);
  private readonly dialogs = inject(DialogService);
  private readonly messages = inject(MessagesService);
  private readonly translate = inject(TranslationService);
  private readonly router = inject(Router);
  private readonly errors = inject(ErrorHandler);

  private readonly once = inject(OnceOnly);
  private lastDialog?: DisplayModal;
  private isStarting = false;

  /** Emits after the back end has accepted or refused a new connection. The connections must then be read again. */
  readonly exchangeEnded = new MemberSubject<void>();

  /** Reads the connections. Emits null if the member has none. */
  getDevices(): Observable<DeviceConnectionMap | null> {
    return this.profiles.getDevices().pipe(
      map((connections) => {
        const entries = (connections ?? []).flatMap((connection) => {
          const name = connection.vendor?.name;
          return name ? [[vendorNamed(name)?.key ?? name.toLowerCase(), connection] as const] : [];
        });
        return entries.length ? Object.fromEntries(entries) : null;
      }),
    );
  }

  getSuuntoConnectionStatus(): Observable<boolean> {
    return this.toggles.isFeatureToggled('SUUNTO_DEVICE_INT');
  }

  getCorosConnectionStatus(): Observable<boolean> {
    return this.toggles.isFeatureToggled('COROS-CONNECTION');
  }

  /** Sends the member to a platform, or explains how to connect a partner app. `route` is the page to return to. */
  async connectDevice(name: string, inApp: boolean, state = '', route?: string, inNewWindow?: boolean): Promise<void> {
    const vendor = vendorNamed(name);
    if (!vendor || this.isStarting) return;
    if (vendor.partner) return this.connectFromThirdPartyApp(name);

    this.isStarting = true;
    try {
      await this.starter.start(vendor, { state, inApp, route, inNewWindow });
    } catch (failure) {
      this.report(failure);
    } finally {
      this.isStarting = false;
    }
  }

  connectFromThirdPartyApp(deviceName: string): void {
    this.lastDialog = this.dialogs.open(ConnectFromThirdPartyModalComponent, {
      inputs: { deviceName },
      panelClass: 'connections',
    });
  }

  /** Completes the connection if the query shows that a platform has sent the member back. */
  async readReturn(query: ParamMap, options: ReturnOptions = {}): Promise<void> {
    const page = pathOf(this.router.url);
    const grant = returnIn(query, page);
    if (!grant) return;
    const clearQuery = () => this.clearQueryParams(page, options.route);

    if (grant === 'refused') {
      this.session.setItem('deviceExchange', null);
      await clearQuery();
      return this.showMessageModal('error', { msg: this.translate.instant('connections.nothingConnected') });
    }
    if (!(await this.isWanted(grant))) return clearQuery();

    const result = await this.addDeviceEnd(grant);
    if (!result) return;
    if (Number(result.code ?? 200) === 200) {
      // Clear the query before the dialog opens: `clearQuery` may open another page, which would close the dialog.
      await clearQuery();
      // If another member has signed in meanwhile, don't offer data sources: the choice would be stored for that
      // member.
      const mayOffer = options.offersSources !== false && !this.session.isOvertaken();
      const offersSources = mayOffer && isTrue(result.defaultDevicesExisted);
      this.showMessageModal(offersSources ? 'devices-success' : 'success', result, grant.vendor.key);
    } else {
      this.showMessageModal('error', result);
    }
    this.renewProfile();
    this.exchangeEnded.next();
  }

  /**
   * Asks the member to confirm that the device should be disconnected. If the answer is yes, the caller must send the
   * request.
   */
  disconnectDevice({ vendor }: DeviceConnection): Promise<boolean> {
    const name = escapeHtml(displayNameOf(vendor.name));
    return this.confirm('', this.translate.instant('connections.confirmDisconnect', { name }));
  }

  /** Reads the profile again to update the cached copy, which tells other pages whether there is a connection. */
  renewProfile(): void {
    this.profiles
      .profile()
      .pipe(catchError(() => EMPTY))
      .subscribe();
  }

  hideAllModals(): void {
    this.lastDialog?.hide();
  }

  /**
   * Whether to complete the connection after a platform has sent the member back. If the connection wasn't started in
   * this browser, the member is asked first: a stranger's link could connect the stranger's account.
   */
  private async isWanted(grant: Grant): Promise<boolean> {
    if (isNoted(this.session.getItem('deviceExchange'), grant)) {
      this.session.setItem('deviceExchange', null);
      return true;
    }
    const question = this.translate.instant('connections.notStartedHere', { name: grant.vendor.name });
    return this.confirm(this.translate.instant('connections.connectThisAccount'), question);
  }

  /**
   * Asks the back end to complete the connection. If that fails without a message from the back end, reports the
   * failure and returns undefined.
   */
  private async addDeviceEnd({ vendor, request }: Grant): Promise<AddDeviceResult | undefined> {
    const proof = vendor.exchange.needsCodeVerifier && { codeVerifier: this.session.getItem('codeVerifier') ?? '' };
    try {
      const made = { msg: '' };
      // A platform's code works only once. After a lost answer, look for the connection instead of trying again.
      const isThere = () => this.getDevices().pipe(map((devices) => (devices?.[vendor.key] ? made : undefined)));
      const connecting = this.once.send(request, this.profiles.addDeviceEnd({ ...request, ...proof }), isThere);
      return (await firstValueFrom(connecting)) ?? made;
    } catch (failure) {
      const reason = cameFromBackEnd(failure) && serverMessageOf(failure);
      if (reason) return { code: 400, msg: escapeHtml(reason) };
      this.report(failure);
      return undefined;
    }
  }

  private showMessageModal(modalType: MessageModalType, result: AddDeviceResult, key?: DeviceVendorKey): void {
    const choice = modalType === 'devices-success' && { fullDeviceData: result, connectingDevice: key };
    this.lastDialog = this.dialogs.open(MessageModalComponent, {
      inputs: { modalType, message: result.msg, ...choice },
      isBusy: (dialog) => dialog.isLoading(),
    });
  }

  /** Removes the platform's parameters from the URL and opens `route`, unless the member has left the page. */
  private async clearQueryParams(page: string, route = page): Promise<void> {
    if (pathOf(this.router.currentNavigation()?.extractedUrl.toString() ?? this.router.url) !== page) return;
    const queryParams = Object.fromEntries(RETURN_PARAMETERS.map((name) => [name, null]));
    await this.router.navigate([route], { queryParams, queryParamsHandling: 'merge', replaceUrl: true });
  }

  private confirm(title: string, message: string): Promise<boolean> {
    const { dialog, answer } = this.messages.ask(message, title);
    this.lastDialog = dialog;
    return answer;
  }

  private report(failure: unknown): void {
    this.errors.handleError(failure);
    this.lastDialog = this.messages.defaultErrorModalMessage(serverMessageOf(failure));
  }
}
