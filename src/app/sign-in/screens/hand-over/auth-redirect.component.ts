import { Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { COACH_PAGES } from '#core/constants/routes';
import { cameFromBackEnd } from '#core/http/failures';
import { safeTarget } from '#core/outside/addresses';
import { browserWindow } from '#core/platform/browser-window';
import type { AthleteProfile } from '#core/profile/profile.records';
import { AuthService } from '#core/session/auth.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { LoadingOverlayComponent } from '#library/loaders/loading-overlay.component';
import { HandOverFailedComponent } from './hand-over-failed.component';
import { HandOverService } from './hand-over.service';

/**
 * Decodes the address if the link had encoded it twice. An address that begins with "http" was encoded only once, and
 * its parameters must stay encoded.
 */
function decoded(address: string): string {
  if (/^https?:\/\//i.test(address)) return address;
  try {
    return decodeURI(address) === decodeURIComponent(address) ? address : decodeURIComponent(address);
  } catch {
    return address;
  }
}

@Component({
  selector: 'app-auth-redirect',
  imports: [HandOverFailedComponent, LoadingOverlayComponent],
  template: `
    @if (failure(); as failed) {
      <app-hand-over-failed [refused]="failed.refused" />
    } @else {
      <app-loading-overlay />
    }
  `,
  styles: ':host { display: block; } :host:has(app-loading-overlay) { padding-top: 40vh; }',
})
export class AuthRedirectComponent {
  private readonly handOver = inject(HandOverService);
  private readonly session = inject(LocalstorageService);
  private readonly router = inject(Router);
  private readonly query = inject(ActivatedRoute).snapshot.queryParamMap;
  private readonly target = safeTarget(decoded(this.query.get('targetUrl') ?? '/'));

  protected readonly failure = signal<{ refused: boolean } | null>(null);

  constructor() {
    this.handOver.dropQuery();
    const token = this.query.get('accesstoken');
    if (!token) {
      this.moveOn();
    } else if (this.session.getCoachAccessToken() && COACH_PAGES.includes(this.target.slice(1))) {
      // A coach returns to the portal. The link has the token of the athlete whom the coach has just left: don't let it
      // replace the coach's own token.
      inject(AuthService).leaveCoachRunAs();
      this.moveOn();
    } else {
      this.handOver
        .athleteOf(token, this.query.get('CoachRunAs') ?? undefined)
        .pipe(takeUntilDestroyed())
        .subscribe({
          next: (profile) => this.enter(token, profile),
          error: (failure) => this.failure.set({ refused: cameFromBackEnd(failure) }),
        });
    }
  }

  private enter(token: string, profile: AthleteProfile): void {
    if (this.query.get('CoachRunAs'))
      this.handOver.enterAsCoach(token, profile, this.query.get('coachLastPage') ?? undefined);
    else this.handOver.enterAsAthlete(token, profile);
    // With these values, the application accepts a device platform's answer. Store them only after the token was
    // accepted: otherwise, a malicious link could connect a stranger's device account to this member.
    for (const key of ['deviceExchange', 'codeVerifier'] as const) {
      if (this.query.has(key)) this.session.setItem(key, this.query.get(key));
    }
    this.moveOn();
  }

  private moveOn(): void {
    const secret = this.query.get('authtokensecret');
    const fromAppShell = this.query.get('appshellflag');
    if (secret) this.session.setItem('unauthorizedTokenSecret', secret);
    if (fromAppShell) this.session.setItem('isFromAppShell', fromAppShell);

    if (this.query.get('targetUrl')) browserWindow.replace(this.target);
    else void this.router.navigateByUrl('/', { replaceUrl: true });
  }
}
