import { Component, computed, inject, input, signal } from '@angular/core';
import { email, form, required } from '@angular/forms/signals';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { Saving } from '#core/http/saving';
import { FORM_PARTS } from '#library/field/form-parts';
import { OnboardService } from '../../onboard.service';
import { TeamLogoComponent } from '../../widgets/page-frame/team-logo.component';

@Component({
  selector: 'lib-forgot-password',
  imports: [FORM_PARTS, RouterLink, TeamLogoComponent, TranslatePipe],
  template: `
    @if (logoSvg(); as logo) {
      <img alt="" height="120" [src]="logo" />
    } @else {
      <lib-team-logo-component />
    }
    <ng-content />
    <p role="alert">{{ message() | translate }}</p>
    <form method="dialog" [formRoot]="forgotPasswordForm" (submit)="onSave()">
      @if (componentState() === 'form') {
        @let malformed = forgotPasswordForm.email().getError('email');
        @let label = 'forgotPassword.emailAddress' | translate;
        <lib-field hideLabel errorsOn="never" [label]="label" [error]="malformed && 'login.verifyEmail'">
          <input type="email" autocomplete="username" [placeholder]="label" [formField]="forgotPasswordForm.email" />
        </lib-field>
        <button
          type="submit"
          class="btn btn-danger btn-block"
          [class]="appType() + '-btn'"
          [libBusy]="saving.pending()"
          [disabled]="forgotPasswordForm().invalid()"
        >
          {{ 'action.Submit' | translate }}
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
  /** The URL of another product's logo, shown instead of ours. */
  readonly logoSvg = input<string>();
  readonly appType = input('korvid');

  private readonly onboardService = inject(OnboardService);

  protected readonly forgotPasswordForm = form(signal({ email: '' }), (path) => {
    required(path.email);
    email(path.email);
  });
  protected readonly saving = new Saving();
  protected readonly componentState = signal<'form' | 'success'>('form');
  /** The text above the form: a message key, or the server's own error message. */
  protected readonly message = computed(() =>
    this.componentState() === 'success'
      ? 'forgotPassword.sentAPassword'
      : (this.saving.failure() ?? 'forgotPassword.emailHelperText'),
  );

  protected onSave(): void {
    this.saving.submit(this.forgotPasswordForm, ({ email }) => this.onboardService.resetPassword(email), {
      done: () => this.componentState.set('success'),
    });
  }
}
