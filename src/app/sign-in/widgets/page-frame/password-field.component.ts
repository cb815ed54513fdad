import { Component, input, signal } from '@angular/core';
import type { FieldTree } from '@angular/forms/signals';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';
import { FORM_PARTS } from '#library/field/form-parts';

/** The password field of an entry page, with a button that reveals what was typed. */
@Component({
  selector: 'app-password-field',
  imports: [FORM_PARTS, IconComponent, TranslatePipe],
  template: `
    <lib-field hideLabel [errorsOn]="errorsOn()" [label]="label()">
      <input
        autocapitalize="off"
        spellcheck="false"
        [autocomplete]="autocomplete()"
        [placeholder]="label()"
        [type]="showPassword() ? 'text' : 'password'"
        [formField]="password()"
      />
      <button
        type="button"
        class="btn btn-icon"
        [attr.aria-label]="'login.showPassword' | translate"
        [attr.aria-pressed]="showPassword()"
        (click)="showPassword.set(!showPassword())"
      >
        <svg [appIcon]="showPassword() ? 'eye-off' : 'eye'" />
      </button>
    </lib-field>
  `,
  styleUrl: './entry-form.css',
  styles: `
    /* It stands on a light ground, where the dark page's focus ring would not show. */
    button.btn:focus-visible {
      outline-color: var(--text);
      outline-offset: -3px;
    }
  `,
})
export class PasswordFieldComponent {
  readonly password = input.required<FieldTree<string>>();
  readonly label = input.required<string>();
  readonly autocomplete = input.required<'current-password' | 'new-password'>();
  readonly errorsOn = input<'leaving' | 'typing'>('leaving');

  protected readonly showPassword = signal(false);
}
