import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { map, type Observable, switchMap } from 'rxjs';
import type { Id } from '#core/ids';
import { phoneShell } from '#core/outside/phone-shell';
import { SisterAppService } from '#core/outside/sister-app.service';
import { browserWindow } from '#core/platform/browser-window';
import { AuthService } from '#core/session/auth.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { OnboardService } from '#sign-in/onboard.service';
import type { ProxyLoginResponse } from '#sign-in/onboarding.records';

export interface HandOver {
  /** The athlete's page to open. */
  target: string;
  /** The path of the portal's page to which "Return to Coach Dashboard" leads. */
  coachLastPage: string;
  /** Whether the phone app opens the athlete's page in its in-app browser. */
  inAppBrowser?: boolean;
}

/** Lets a coach act as an athlete, from the portal. The stored sign-in changes only after the back end has agreed. */
@Service()
export class AthleteAccessService {
  private readonly onboarding = inject(OnboardService);
  private readonly auth = inject(AuthService);
  private readonly session = inject(LocalstorageService);
  private readonly sisterApps = inject(SisterAppService);
  private readonly router = inject(Router);

  /** Lets the coach act as the athlete inside the portal, so that a page there can show the athlete's data. */
  preview(athleteId: Id): Observable<void> {
    return this.proxyLogin(athleteId).pipe(
      map(({ header, body }) => this.auth.enterCoachRunAs(body.response, header.accessToken)),
    );
  }

  endPreview(): void {
    if (this.session.isCoachLogin()) this.leave();
  }

  /** Makes the coach act as the athlete, and opens the athlete's page. Completes after that. */
  loginAsAthlete(athleteId: Id, handOver: HandOver): Observable<void> {
    return this.proxyLogin(athleteId).pipe(
      switchMap(({ header, body }) => {
        const token = header.accessToken || this.session.getCoachAccessToken();
        this.auth.enterCoachRunAs(body.response, token, 'athlete', handOver.coachLastPage);
        return this.open(handOver);
      }),
    );
  }

  /** Makes the coach stop acting as an athlete. */
  leave(): void {
    if (this.session.getAccessToken() && this.session.getCoachAccessToken()) this.auth.leaveCoachRunAs();
  }

  private proxyLogin(athleteId: Id): Observable<ProxyLoginResponse> {
    return this.onboarding.coachAthleteLogin(athleteId, this.session.getCoachAccessToken() ?? '');
  }

  private async open({ target, inAppBrowser }: HandOver): Promise<void> {
    const usesShell = inAppBrowser && phoneShell.isPresent;
    if (!usesShell && !this.session.isRunQor()) {
      // If this fails, the coach stops acting as the athlete. The router's error handler reports the failure.
      await this.router.navigateByUrl(target).catch(() => this.leave());
      return;
    }

    const app = this.session.isKorvid() ? 'Korvid' : 'RunQor';
    const address = this.sisterApps.handOverUrl(app, target);
    if (!address) {
      this.leave();
      this.sisterApps.explainAbsence(app);
    } else if (usesShell) phoneShell.openInAppBrowser(`${address}&appshellflag=true`, { exit: () => this.leave() });
    else browserWindow.load(address);
  }
}
