import { HttpErrorResponse } from '@angular/common/http';
import { Component, computed, inject, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import type { Observable } from 'rxjs';
import { CoachService } from '#coaching/coach.service';
import { SETTINGS_PAGES } from '#core/constants/menus';
import { errorCodeOf } from '#core/http/failures';
import { Saving } from '#core/http/saving';
import { IconComponent } from '#core/icons/icon.component';
import { LogoComponent } from '#core/icons/logo.component';
import { TranslateHolder } from '#core/language/translate-holder';
import { UserProfileService } from '#core/profile/user-profile.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { FORM_PARTS } from '#library/field/form-parts';
import { rule } from '#library/field/rules';
import { newPasswordFault, oldPasswordFault, repeatFault } from './password-rules';

const FIELDS = [
  { name: 'oldPassword', label: 'updatePassword.oldPassword', isNew: false, hint: '' },
  { name: 'password', label: 'updatePassword.newPassword', isNew: true, hint: 'updatePassword.passwordCombination1' },
  { name: 'password2', label: 'updatePassword.retypePassword', isNew: true, hint: '' },
] as const;

/** The page on which an athlete or, in the portal, a coach changes the password. */
@Component({
  selector: 'app-change-password',
  imports: [FORM_PARTS, IconComponent, LogoComponent, RouterLink, TranslatePipe],
  template: `
    <form method="dialog" class="card form" [formRoot]="changePasswordForm" (submit)="submit()">
      <span class="logo"><svg appLogo />Korvid</span>
      @if (responseMessage(); as message) {
        <p class="notice" role="alert" [class]="message.isGood ? 'is-success' : 'is-error'">
          <svg [appIcon]="message.isGood ? 'circle-check' : 'alert-triangle'" />{{ message.text }}
        </p>
      }
      <h1>{{ 'updatePassword.enterPasswords' | translate }}</h1>

      @for (field of fields; track field.name) {
        @let control = changePasswordForm[field.name];
        <lib-field hideLabel [label]="field.label | translate" [hint]="field.hint && (field.hint | translate)">
          <input
            type="password"
            [autocomplete]="field.isNew ? 'new-password' : 'current-password'"
            [placeholder]="field.label | translate"
            [formField]="control"
          />
          @if (field.isNew && control().touched() && control().valid()) {
            <svg class="suffix" appIcon="check" />
          }
        </lib-field>
      }

      <button class="btn btn-danger btn-block" [disabled]="changePasswordForm().invalid()" [libBusy]="saving.pending()">
        {{ 'sessionStats.change' | translate }}
      </button>
      <a class="small" [routerLink]="wayBack().link">{{ wayBack().label | translate }}</a>
    </form>
  `,
  styles: `
    :host {
      display: block;
      width: 100%;
      max-width: 460px;
      margin-inline: auto;
    }
    .logo {
      justify-self: center;
      margin: var(--s3) 0;
    }
    h1 {
      font: var(--type-strong);
      text-align: center;
    }
    .notice {
      color: var(--text);
    }
    svg.suffix.icon {
      color: var(--success);
    }
    a {
      justify-self: center;
      padding: var(--s3);
    }
  `,
})
export class ChangePasswordComponent {
  private readonly session = inject(LocalstorageService);
  private readonly profiles = inject(UserProfileService);
  private readonly coaches = inject(CoachService);

  protected readonly fields = FIELDS;
  protected readonly saving = new Saving();
  protected readonly responseMessage = signal<{ text: string; isGood: boolean } | undefined>(undefined);
  protected readonly wayBack = computed(() =>
    this.session.isCoachLogin()
      ? { link: '/coach/coachProfile', label: 'updatePassword.returnToCoachProfile' }
      : { link: SETTINGS_PAGES.account, label: 'updatePassword.returnToAccountSetting' },
  );

  protected readonly changePasswordForm = form(signal({ oldPassword: '', password: '', password2: '' }), (path) => {
    rule(path.oldPassword, oldPasswordFault);
    rule(path.password, newPasswordFault);
    rule(path.password2, (repeat, { valueOf }) => repeatFault(repeat, valueOf(path.password)));
  });

  protected submit(): void {
    this.saving.submit(this.changePasswordForm, (typed) => this.changePassword(typed.oldPassword, typed.password), {
      done: (text) => this.responseMessage.set({ text: text || TranslateHolder.instant('saving.done'), isGood: true }),
      fallback: 'saving.notKnown',
      failed: (text, cause) => {
        // If the status is 400, show the error code: it contains the reason.
        const reason = cause instanceof HttpErrorResponse && cause.status === 400 && errorCodeOf(cause);
        this.responseMessage.set({ text: reason || text, isGood: false });
      },
    });
  }

  private changePassword(oldPassword: string, newPassword: string): Observable<string | undefined> {
    this.responseMessage.set(undefined);
    return this.session.isCoachLogin()
      ? this.coaches.changePassword(oldPassword, newPassword, this.session.getCoachID()!)
      : this.profiles.changePassword(oldPassword, newPassword, this.session.getMemberId()!);
  }
}
