import { afterNextRender, Component, computed, effect, input, linkedSignal, output, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { NgxMaskDirective, provideNgxMask } from 'ngx-mask';
import { IconComponent } from '#core/icons/icon.component';
import type { DropdownItem } from '../dropdown/dropdown-item';
import { FieldControlDirective } from '../field/field-control.directive';
import type { ClassList } from '../field/field.directive';
import { TextboxControlValueAccessorDirective } from '../field/textbox-control-value-accessor.directive';
import { TimeFormatMaskDirective } from '../time-format-mask/time-format-mask.directive';

export const TimeMaskValues = { timeInHoursAndMinutes: 'timeInHoursAndMinutes' } as const;

export interface InputDropdownValue<Value = unknown> {
  textValue: string;
  dropDownValue: Value | undefined;
}

/** A field for a number and its unit, or for a time with AM or PM. Option texts may be message keys. */
@Component({
  selector: 'lib-input-dropdown',
  imports: [
    FieldControlDirective,
    IconComponent,
    NgxMaskDirective,
    ReactiveFormsModule,
    TimeFormatMaskDirective,
    TranslatePipe,
  ],
  providers: [provideNgxMask()],
  host: { class: 'input', '[class]': 'customClass()' },
  template: `
    @if (isTime()) {
      <input
        type="text"
        timeFormatMask
        [formControl]="text"
        [libFieldControl]="this"
        [class]="customInputClass()"
        [placeholder]="textPlaceHolder()"
      />
    } @else {
      <input
        type="text"
        autocomplete="off"
        thousandSeparator=""
        [mask]="mask() ?? (isDecimal() ? 'separator.6' : '')"
        [dropSpecialCharacters]="dropSpecialCharacters()"
        [attr.inputmode]="isDecimal() ? 'decimal' : null"
        [formControl]="text"
        [libFieldControl]="this"
        [class]="customInputClass()"
        [placeholder]="textPlaceHolder()"
      />
    }
    <select
      #select
      [attr.aria-label]="(isTime() ? 'lib.inputDropdown.halfOfDay' : 'lib.inputDropdown.unit') | translate"
      [disabled]="disabled()"
      (change)="choose(dropDownOptions()[select.selectedIndex]!.value)"
    >
      @for (option of dropDownOptions(); track option.value) {
        <option [value]="option.value" [selected]="option.value === chosen()">{{ option.text | translate }}</option>
      }
    </select>
    <svg class="icon-sm" appIcon="chevron-down" />
  `,
  styles: `
    :host > select {
      flex: none;
      max-width: 60%;
      margin-left: 0;
      padding: 0 32px 0 var(--s1);
      text-align: right;
      cursor: pointer;
    }
    :host > select:focus-visible {
      background: var(--pressed);
    }
    .icon {
      z-index: 0;
    }
  `,
})
export class InputDropdownComponent<Value> extends TextboxControlValueAccessorDirective<InputDropdownValue<Value>> {
  readonly dropDownOptions = input<readonly DropdownItem<Value>[]>([]);
  readonly dropDownValue = input<Value | null>();
  readonly textValue = input<string>();
  readonly textPlaceHolder = input('0.0');
  readonly customClass = input<ClassList>('');
  readonly customInputClass = input<ClassList>('');
  /** "decimal", "timeInHoursAndMinutes", or any other string for plain text. */
  readonly inputType = input('decimal');
  readonly mask = input<string>();
  readonly dropSpecialCharacters = input(true);
  readonly textValueChange = output<string>();
  readonly dropDownValueChange = output<Value>();

  private readonly unit = linkedSignal(() => this.dropDownValue());
  protected readonly chosen = computed(() => this.unit() ?? this.dropDownOptions()[0]?.value);
  protected readonly text = new FormControl('', { nonNullable: true });
  protected readonly isTime = computed(() => this.inputType() === TimeMaskValues.timeInHoursAndMinutes);
  protected readonly isDecimal = computed(() => this.inputType() === 'decimal');

  constructor() {
    super();
    effect(() => this.show(this.textValue()));
    effect(() => {
      // Null clears the text but keeps the unit.
      const value = this.value();
      this.show(value === null ? '' : value?.textValue);
      if (value) this.unit.set(value.dropDownValue);
    });
    effect(() => {
      const change = this.disabled() ? 'disable' : 'enable';
      untracked(() => this.text[change]({ emitEvent: false }));
    });
    this.text.valueChanges.pipe(takeUntilDestroyed()).subscribe(() => {
      this.report(this.joined());
      this.textValueChange.emit(this.joined().textValue);
    });
    afterNextRender(() => {
      const first = this.dropDownOptions()[0];
      if (first && this.unit() == null) this.choose(first.value);
    });
  }

  protected choose(value: Value): void {
    this.unit.set(value);
    this.report(this.joined());
    this.dropDownValueChange.emit(value);
  }

  /** Shows the text from the parent component, unless the member has just typed it. */
  private show(text: string | undefined): void {
    untracked(() => {
      if (text !== undefined && text !== this.joined().textValue) this.text.setValue(text, { emitEvent: false });
    });
  }

  private joined(): InputDropdownValue<Value> {
    // With the decimal mask, the control's value may be a number instead of a string.
    return { textValue: String(this.text.value ?? ''), dropDownValue: this.chosen() };
  }
}
