import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';
import { InputWithSuffixComponent } from '#library/input-with-suffix/input-with-suffix.component';
import { CustomTooltipDirective } from '#library/tooltip/custom-tooltip.directive';
import type { FieldLook } from './row-texts';

/** A small field with an icon before it. Its error is shown as a tooltip. */
@Component({
  selector: 'app-row-field',
  imports: [CustomTooltipDirective, IconComponent, InputWithSuffixComponent, TranslatePipe],
  template: `
    <svg class="icon-sm" [appIcon]="look().icon" />
    @if (isConverting()) {
      <span class="input"
        ><span class="spinner" role="status" [attr.aria-label]="'dialog.pleaseWait' | translate"></span
      ></span>
    } @else {
      <lib-input-with-suffix
        tooltip-type="error"
        rightJustifiedType="icon"
        [customTooltip]="fault() ?? ''"
        [inputId]="look().id"
        [ariaLabel]="look().placeholder | translate"
        [textPlaceHolder]="look().placeholder | translate"
        [type]="look().type"
        [includeHour]="look().id === 'assessment-time-input'"
        [maxLength]="look().digits"
        [suffix]="look().unit"
        [showSuffixInPlaceholder]="false"
        [rightJustifiedValue]="fault() && 'alert-circle'"
        [isValid]="!fault()"
        [value]="'' + (value() ?? '')"
        (valueChange)="valueChange.emit($event)"
        (touch)="left.emit()"
      />
    }
  `,
  styles: `
    :host {
      display: flex;
      flex: 1 1 150px;
      align-items: center;
      gap: var(--s1);
      min-width: 0;
      max-width: 220px;
    }
    :host > svg {
      flex: none;
    }
    .input {
      min-width: 0;
    }
    :host ::ng-deep .input > .icon {
      color: var(--danger);
    }
  `,
})
export class RowFieldComponent {
  readonly look = input.required<FieldLook>();
  readonly value = input<string | number>();
  readonly fault = input<string>();
  readonly isConverting = input(false);
  readonly valueChange = output<string>();
  readonly left = output();
}
