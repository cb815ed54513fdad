import { Component, DestroyRef, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { finalize } from 'rxjs';
import { cameFromBackEnd, serverMessageOf } from '#core/http/failures';
import { OnboardService } from '../../onboard.service';
import { TeamLogoComponent } from '../../widgets/page-frame/team-logo.component';

@Component({
  selector: 'lib-forgot-password',
  imports: [ReactiveFormsModule, RouterLink, TeamLogoComponent, TranslatePipe],
  template: `
    @if (logoSvg(); as logo) {
      <img alt="" height="120" [src]="logo" />
    } @else {
      <lib-team-logo-component />
    }
    <ng-content />
    <p role="alert">{{ message() | translate }}</p>
    <form [formGroup]="forgotPasswordForm" (ngSubmit)="onSave()">
      @if (componentState() === 'form') {
        @let malformed = forgotPasswordForm.controls.email.hasError('email');
        @let label = 'forgotPassword.emailAddress' | translate;
        <div class="field">
          <div class="input">
            <input
              type="email"
              formControlName="email"
              autocomplete="username"
              aria-describedby="email-error"
              [placeholder]="label"
              [attr.aria-label]="label"
              [attr.aria-invalid]="malformed"
            />
          </div>
          <span id="email-error" class="error">{{ malformed ? ('login.verifyEmail' | translate) : '' }}</span>
        </div>
        <button
          type="submit"
          class="btn btn-danger btn-block"
          [class]="appType() + '-btn'"
          [class.is-busy]="loading()"
          [disabled]="forgotPasswordForm.invalid || loading()"
        >
          {{ 'action.Submit' | translate }}
          @if (loading()) {
            <span class="spinner"></span>
          }
        </button>
      }
      <a [routerLink]="loginRoute()">{{ 'forgotPassword.returnToLoginForm' | translate }}</a>
    </form>
  `,
  styleUrl: '../../widgets/page-frame/entry-form.css',
  styles: `
    :host {
      display: grid;
      justify-items: center;
      gap: var(--s5);
      width: 100%;
    }
  `,
})
export class ForgotPasswordComponent {
  readonly loginRoute = input('/login');
  /** Another product's logo, in place of ours. */
  readonly logoSvg = input<string>();
  readonly appType = input('korvid');

  private readonly onboardService = inject(OnboardService);
  private readonly destroyRef = inject(DestroyRef);

  protected readonly forgotPasswordForm = inject(NonNullableFormBuilder).group({
    email: ['', [Validators.required, Validators.email]],
  });
  protected readonly componentState = signal<'form' | 'success'>('form');
  /** A message key, or the server's own text. */
  protected readonly message = signal('forgotPassword.emailHelperText');
  protected readonly loading = signal(false);

  protected onSave(): void {
    this.loading.set(true);
    this.onboardService
      .resetPassword(this.forgotPasswordForm.getRawValue().email)
      .pipe(
        finalize(() => this.loading.set(false)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe({
        next: () => {
          this.message.set('forgotPassword.sentAPassword');
          this.componentState.set('success');
        },
        error: (failure) =>
          this.message.set((cameFromBackEnd(failure) && serverMessageOf(failure)) || 'error.somethingWrongTryAgain'),
      });
  }
}
