import { Component, model } from '@angular/core';
import { IconComponent } from '#core/icons/icon.component';

/** The button in a password's field that shows what was typed. */
@Component({
  selector: 'button[appPasswordEye]',
  imports: [IconComponent],
  template: `<svg [appIcon]="appPasswordEye() ? 'eye-off' : 'eye'" />`,
  styles: `
    /* It stands on a light ground, where the dark page's focus ring would not show. */
    :host(.btn:focus-visible) {
      outline-color: var(--text);
      outline-offset: -3px;
    }
  `,
  host: {
    '[attr.aria-pressed]': 'appPasswordEye()',
    '(click)': 'appPasswordEye.set(!appPasswordEye())',
  },
})
export class PasswordEyeComponent {
  readonly appPasswordEye = model.required<boolean>();
}
