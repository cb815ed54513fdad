import { Component, input, model, output } from '@angular/core';
import { form } from '@angular/forms/signals';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { checkForm } from '#core/http/saving';
import { FORM_PARTS } from '#library/field/form-parts';
import { rule } from '#library/field/rules';
import { InputWithSuffixComponent } from '#library/input-with-suffix/input-with-suffix.component';
import { isRate } from './amounts';

@Component({
  selector: 'app-rate-dialog',
  imports: [FORM_PARTS, InputWithSuffixComponent],
  template: `
    <form class="form" [formRoot]="form" (submit)="submit()">
      <h2>UPDATE RATE</h2>
      <lib-field hideLabel label="Rate"><lib-input-with-suffix suffix="%" [formField]="form" /></lib-field>
      <div class="split">
        <button type="button" class="btn btn-default" (click)="displayModal().hide()">Cancel</button>
        <button class="btn btn-primary" [libBusy]="saving()">Save</button>
      </div>
      <button type="button" class="btn btn-link" [libBusy]="saving()" (click)="decided.emit({ setToDefault: true })">
        Set to Default
      </button>
    </form>
  `,
  styles: 'h2 { text-align: center; }',
  host: { lang: 'en' },
})
export class RateDialogComponent {
  readonly rate = model('');
  readonly saving = input(false);
  readonly displayModal = input.required<DisplayModal>();
  readonly decided = output<{ setToDefault: boolean }>();

  protected readonly form = form(this.rate, (path) =>
    rule(path, (typed) => !isRate(typed) && 'Enter a rate from 0 to 100'),
  );

  protected submit(): void {
    if (!this.saving() && checkForm(this.form)) this.decided.emit({ setToDefault: false });
  }
}
