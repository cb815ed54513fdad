import { _IdGenerator } from '@angular/cdk/a11y';
import { Component, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { ClassList } from '../field/field.directive';
import { TextboxControlValueAccessorDirective } from '../field/textbox-control-value-accessor.directive';

export interface RadioOption<Value = unknown> {
  /** A message key, or a string that is already translated. */
  label: string;
  value: Value;
}

@Component({
  selector: 'lib-radio-buttons',
  imports: [TranslatePipe],
  host: {
    class: 'split',
    role: 'radiogroup',
    '[class]': 'customClass()',
    '[attr.aria-label]': 'ariaLabel()',
    '[attr.aria-labelledby]': 'labelId()',
    '[attr.aria-describedby]': 'descriptionIds()',
    '[attr.aria-invalid]': 'looksWrong() || null',
    '[attr.aria-required]': 'required() || null',
  },
  template: `
    @for (option of options(); track $index) {
      <label class="choice">
        {{ option.label | translate }}
        <!-- The arrow keys click too, and unlike a change a click reports the chosen option again. -->
        <input
          type="radio"
          [name]="name"
          [class]="customInputClass()"
          [value]="option.value"
          [checked]="option.value === current()"
          [disabled]="disabled()"
          (click)="choose(option.value)"
        />
      </label>
    }
  `,
  styles: `
    :host {
      align-items: stretch;
    }
    .choice:has(:checked) {
      color: var(--text);
    }
  `,
})
export class RadioButtonsComponent<Value> extends TextboxControlValueAccessorDirective<Value> {
  readonly options = input<readonly RadioOption<Value>[]>([]);
  readonly selectedValue = input<Value | null>();
  readonly customClass = input<ClassList>('');
  readonly customInputClass = input<ClassList>('');
  readonly selectedValueChange = output<Value>();

  protected readonly name = inject(_IdGenerator).getId('selection-');

  protected override given() {
    return this.value() ?? this.selectedValue();
  }

  protected choose(value: Value): void {
    this.report(value);
    this.selectedValueChange.emit(value);
  }
}
