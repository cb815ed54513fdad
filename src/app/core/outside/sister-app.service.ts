import { inject, Service } from '@angular/core';
import { MessagesService } from '../dialogs/messages.service';
import { TranslationService } from '../language/translation.service';
import { moduleData } from '../module-data';
import { browserWindow } from '../platform/browser-window';
import { LocalstorageService } from '../session/localstorage.service';

export type SisterApp = 'Korvid' | 'RunQor' | 'Vantrix';

/** Opens the product's other applications with the member signed in. Never log these URLs: they contain a token. */
@Service()
export class SisterAppService {
  private readonly session = inject(LocalstorageService);
  private readonly messages = inject(MessagesService);
  private readonly translate = inject(TranslationService);
  private readonly addresses = inject(moduleData);

  /**
   * Returns an address that opens the sister application with the member signed in. Null if this installation has no
   * address for that application.
   */
  handOverUrl(app: SisterApp, targetUrl = '/', token = this.session.getAccessToken()): string | null {
    const base = this.baseOf(app);
    if (!base) return null;

    const query = new URLSearchParams({ accesstoken: token ?? '', targetUrl });
    if (this.session.actsAsAthlete() && token === this.session.getAccessToken()) {
      query.set('CoachRunAs', this.session.getCoachRunAs());
      // Vantrix has no portal to which a coach could return.
      if (app !== 'Vantrix') query.set('coachLastPage', this.session.getCoachLastPage());
    }
    return `${base}/auth-redirect?${query}`;
  }

  /**
   * Opens the sister application with the member signed in. Shows a message if this installation has no address for it.
   * The target "_self" opens it in place of this application.
   */
  open(app: SisterApp, targetUrl?: string, target: '_blank' | '_system' | '_self' = '_blank', token?: string): void {
    const url = this.handOverUrl(app, targetUrl, token);
    if (!url) this.explainAbsence(app);
    else if (target === '_self') browserWindow.load(url);
    else browserWindow.open(url, target);
  }

  /** Returns an acting coach to another application's coach portal, where the coach no longer acts as the athlete. */
  returnToPortal(app: SisterApp, page: string): void {
    const base = this.baseOf(app);
    const query = new URLSearchParams({ accesstoken: this.session.getAccessToken() ?? '', targetUrl: page });
    if (base) browserWindow.load(`${base}/auth-redirect?${query}`);
    else this.explainAbsence(app);
  }

  /** Opens a page of a sister application without signing the member in. */
  openPage(app: SisterApp, path: string): void {
    const base = this.baseOf(app);
    if (base) browserWindow.open(base + path, '_blank');
    else this.explainAbsence(app);
  }

  explainAbsence(name: string): void {
    const message = this.translate.instant('outside.notSetUp', { name });
    this.messages.modalMessage({
      modalTitle: name,
      message,
      modalType: 'info',
      successBtnTxt: this.translate.instant('action.dismiss'),
    });
  }

  private baseOf(app: SisterApp): string {
    const { korvidUrl, runQorUrl, vantrixURL } = this.addresses;
    return { Korvid: korvidUrl, RunQor: runQorUrl, Vantrix: vantrixURL }[app];
  }
}
