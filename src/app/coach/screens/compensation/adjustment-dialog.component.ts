import { Component, input, linkedSignal, output } from '@angular/core';
import { disabled, form, readonly } from '@angular/forms/signals';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { checkForm } from '#core/http/saving';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { DropdownMenuComponent } from '#library/dropdown/dropdown-menu.component';
import { FORM_PARTS } from '#library/field/form-parts';
import { rule } from '#library/field/rules';
import { ADJUSTMENT_TYPES, CoachAdjustmentTypes, excludedAdjustmentTypes } from '../../compensation-terms';
import type { CoachAdjustedPay } from '../../compensation.records';
import { amountIn, formatMoney } from './amounts';

@Component({
  selector: 'app-adjustment-dialog',
  imports: [DialogHeadComponent, DropdownMenuComponent, FORM_PARTS],
  template: `
    <lib-dialog-head (close)="displayModal().hide()"><h2>Coach Pay Adjustments</h2></lib-dialog-head>
    <form class="form" [formRoot]="form" (submit)="submit()">
      <lib-field label="Amount"><input [formField]="form.adjustedPay" /></lib-field>
      <lib-field label="Adjustment Type">
        <lib-dropdown-menu
          [items]="types"
          [buttonText]="labels[form.adjustmentType().value()]"
          [formField]="form.adjustmentType"
        />
      </lib-field>
      <lib-field label="Notes">
        <textarea rows="4" placeholder="Enter notes ..." [formField]="form.adjustedPayNotes"></textarea>
      </lib-field>
      @if (isAdmin()) {
        <footer><button class="btn btn-primary" [libBusy]="isUpdating()">Add</button></footer>
      }
    </form>
  `,
  host: { lang: 'en' },
})
export class AdjustmentDialogComponent {
  /** The adjustment to edit. Undefined to add a new one. */
  readonly entry = input<CoachAdjustedPay>();
  /** The month's other adjustments. Their types are taken: a second adjustment of a type would replace the first. */
  readonly others = input<CoachAdjustedPay[]>([]);
  readonly currencyCode = input<string>();
  /** Whether an administrator has opened the dialog. A coach can read the adjustment, but not edit it. */
  readonly isAdmin = input(false);
  readonly isUpdating = input(false);
  readonly displayModal = input.required<DisplayModal>();
  readonly save = output<CoachAdjustedPay>();

  protected readonly labels = CoachAdjustmentTypes;
  protected readonly types = ADJUSTMENT_TYPES.filter((type) => !excludedAdjustmentTypes.includes(type)).map(
    (value) => ({
      value,
      text: CoachAdjustmentTypes[value],
    }),
  );

  private readonly draft = linkedSignal(() => ({
    adjustedPay: formatMoney(this.entry()?.adjustedPay ?? 0, this.currencyCode()),
    adjustmentType: this.entry()?.adjustmentType ?? 'COACHING_SERVICES',
    adjustedPayNotes: this.entry()?.adjustedPayNotes ?? '',
  }));
  protected readonly form = form(this.draft, (path) => {
    rule(path.adjustedPay, (typed) => !Number.isFinite(amountIn(typed)) && 'Enter an amount, such as 125.50');
    rule(
      path.adjustmentType,
      (chosen) => this.others().some((other) => other.adjustmentType === chosen) && 'This month has one of this type.',
    );
    readonly(path, () => !this.isAdmin());
    disabled(path.adjustmentType, () => !this.isAdmin());
  });

  protected submit(): void {
    if (!this.isAdmin() || this.isUpdating() || !checkForm(this.form)) return;
    this.save.emit({ ...this.draft(), adjustedPay: String(amountIn(this.draft().adjustedPay)) });
  }
}
