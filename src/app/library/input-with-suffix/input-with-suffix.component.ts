import { booleanAttribute, Component, type ElementRef, input, viewChild } from '@angular/core';
import { iconFor } from '#core/icons/icon-for';
import { IconComponent } from '#core/icons/icon.component';
import { FieldControlDirective } from '../field/field-control.directive';
import type { ClassList } from '../field/field.directive';
import { showText } from '../field/show-text';
import { TextboxControlValueAccessorDirective } from '../field/textbox-control-value-accessor.directive';
import { NumberKindDirective } from '../number-filters/number-kind.directive';
import { TimeFormatMaskDirective } from '../time-format-mask/time-format-mask.directive';
import { InputSuffixDirective } from './input-suffix.directive';

export type InputWithSuffixComponentType = keyof typeof InputWithSuffixComponentType;
export const InputWithSuffixComponentType = {
  text: 'text',
  time: 'time',
  wholeNumbers: 'wholeNumbers',
  signedWholeNumbers: 'signedWholeNumbers',
  decimal: 'decimal',
} as const;

const NUMBER_KINDS = {
  text: 'off',
  time: 'off',
  wholeNumbers: 'whole',
  signedWholeNumbers: 'signed',
  decimal: 'decimal',
} as const;

/** A text field with a unit. It emits on every keystroke, and always a string, even for a number. */
@Component({
  selector: 'lib-input-with-suffix',
  imports: [FieldControlDirective, IconComponent, InputSuffixDirective, NumberKindDirective, TimeFormatMaskDirective],
  host: { class: 'input', '[class]': 'customClass()' },
  template: `
    @if (type() === InputWithSuffixComponentTypeEnum.time) {
      <input
        #field
        type="text"
        timeFormatMask
        [includeHour]="includeHour()"
        [libFieldControl]="this"
        [class]="customInputClass()"
        [placeholder]="textPlaceHolder() || (includeHour() ? 'hh:mm:ss' : 'mm:ss')"
        [disabled]="disabled()"
        [inputSuffix]="suffix()"
        [suffixLeftMargin]="suffixLeftMargin()"
        [showSuffixInPlaceholder]="showSuffixInPlaceholder()"
        (input)="report(field.value)"
      />
    } @else {
      <input
        #field
        type="text"
        autocomplete="off"
        [numberKind]="numberKinds[type()]"
        [libFieldControl]="this"
        [class]="customInputClass()"
        [placeholder]="textPlaceHolder()"
        [attr.maxlength]="maxLength()"
        [disabled]="disabled()"
        [inputSuffix]="suffix()"
        [suffixLeftMargin]="suffixLeftMargin()"
        [showSuffixInPlaceholder]="showSuffixInPlaceholder()"
        (input)="report(field.value)"
      />
    }
    @if (rightJustifiedValue(); as end) {
      @if (rightJustifiedType() === 'text') {
        <span class="suffix">{{ end }}</span>
      } @else if (rightJustifiedType() === 'icon') {
        <svg class="icon-sm muted" [appIcon]="iconFor(end)" />
      }
    }
  `,
})
export class InputWithSuffixComponent extends TextboxControlValueAccessorDirective<string> {
  readonly type = input<InputWithSuffixComponentType>('text');
  readonly textPlaceHolder = input('');
  readonly suffix = input<string>();
  readonly suffixLeftMargin = input<string>();
  readonly showSuffixInPlaceholder = input(true);
  readonly rightJustifiedType = input<'text' | 'icon'>('text');
  /** What to show at the field's right end: a text or, if the type is "icon", any icon that `iconFor` accepts. */
  readonly rightJustifiedValue = input<string>();
  /**
   * How many characters can be typed. Ignored for a time: the first digit already fills the field, as in "00:05", so a
   * limit would prevent the next one.
   */
  readonly maxLength = input<number>();
  readonly includeHour = input(false, { transform: booleanAttribute });
  readonly customClass = input<ClassList>('');
  readonly customInputClass = input<ClassList>('');

  protected readonly InputWithSuffixComponentTypeEnum = InputWithSuffixComponentType;
  protected readonly numberKinds = NUMBER_KINDS;
  protected readonly iconFor = iconFor;
  private readonly field = viewChild<ElementRef<HTMLInputElement>>('field');

  constructor() {
    super();
    showText(this.field, () => this.current() ?? '');
  }
}
