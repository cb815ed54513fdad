import { Location } from '@angular/common';
import { Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { serverMessageOf } from '#core/http/failures';
import { LocalstorageService } from '#core/session/localstorage.service';
import { LoadingOverlayComponent } from '#library/loaders/loading-overlay.component';
import { NoticePageComponent } from '#library/notice-page/notice-page.component';
import { OnboardService } from '../../onboard.service';

@Component({
  selector: 'app-email-confirm',
  imports: [LoadingOverlayComponent, NoticePageComponent, RouterLink, TranslatePipe],
  template: `
    @if (verified()) {
      <app-notice-page icon="circle-check" [heading]="'emailConfirm.verified' | translate">
        @if (session.hasUserSignedIn()) {
          <a class="btn btn-primary" routerLink="/">{{ 'action.continue' | translate }}</a>
        } @else {
          <p>{{ 'emailConfirm.mayLogin' | translate }}</p>
          <a class="btn btn-primary" routerLink="/login">{{ 'login.login' | translate }}</a>
        }
      </app-notice-page>
    } @else if (refusal(); as message) {
      <app-notice-page icon="alert-triangle" [heading]="message | translate">
        <p>{{ 'emailConfirm.sorry' | translate }}</p>
        <button
          type="button"
          class="btn btn-primary"
          [attr.aria-disabled]="emailSent() === 'sending'"
          (click)="resend()"
        >
          {{ 'emailConfirm.resend' | translate }}
        </button>
        @if (emailSent() === 'sent') {
          <p class="notice is-success">{{ 'emailConfirm.sent' | translate }}</p>
        } @else if (emailSent() === 'failed') {
          <p class="notice is-error">{{ 'emailConfirm.notSent' | translate }}</p>
        }
      </app-notice-page>
    } @else {
      <app-loading-overlay />
    }
  `,
  styles: ':host { display: block; }',
  host: { 'aria-live': 'polite' },
})
export class EmailConfirmComponent {
  private readonly onboardService = inject(OnboardService);
  protected readonly session = inject(LocalstorageService);
  private readonly location = inject(Location);
  private readonly destroyRef = inject(DestroyRef);
  private readonly query = inject(ActivatedRoute).snapshot.queryParamMap;
  /** The address from the link. If the link contains a "+" that isn't encoded, it arrives as a space. */
  private readonly email = this.query.get('email')?.replaceAll(' ', '+') ?? '';

  protected readonly verified = signal(this.query.has('verified'));
  /** Why the address isn't confirmed, as a message key or the server's own text. Empty if there was no failure. */
  protected readonly refusal = signal('');
  protected readonly emailSent = signal<'sending' | 'sent' | 'failed' | null>(null);

  constructor() {
    const token = this.query.get('token');
    if (token) this.confirm(token);
    else this.refusal.set('emailConfirm.notVerified');
  }

  /** Removes the token from the URL and the history. Keeps what a reload needs: the e-mail address and the outcome. */
  private writeAddress(): void {
    const query = new URLSearchParams({ email: this.email, ...(this.verified() && { verified: 'true' }) });
    this.location.replaceState('/regconfirm', String(query));
  }

  private confirm(token: string): void {
    this.writeAddress();
    this.onboardService
      .confirmEmail(token)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe({
        next: () => {
          this.verified.set(true);
          this.writeAddress();
          if (this.session.athlete().email === this.email)
            this.session.updateAthleteProfile({ isEmailConfirmed: true });
        },
        error: (failure) => this.refusal.set(serverMessageOf(failure) ?? 'emailConfirm.notVerified'),
      });
  }

  protected resend(): void {
    if (this.emailSent() === 'sending') return;
    this.emailSent.set('sending');
    this.onboardService
      .resendverifyemail(this.email)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe({ next: () => this.emailSent.set('sent'), error: () => this.emailSent.set('failed') });
  }
}
