import { Component, type ElementRef, inject, input, viewChild } from '@angular/core';
import { Masks } from '#library/body/masks';
import { FieldControlDirective } from '#library/field/field-control.directive';
import { showText } from '#library/field/show-text';
import { TextboxControlValueAccessorDirective } from '#library/field/textbox-control-value-accessor.directive';
import { usDigitsOf } from './contact-draft';

/**
 * A field for a phone number. A US number is formatted during typing, and its value is only its ten digits. Any other
 * number stays as it is typed.
 */
@Component({
  selector: 'app-phone-input',
  imports: [FieldControlDirective],
  template: `
    <input
      #field
      type="tel"
      autocomplete="tel"
      [libFieldControl]="this"
      [disabled]="disabled()"
      [placeholder]="placeholder()"
      (input)="onTyping(field)"
    />
  `,
  host: { class: 'input' },
})
export class PhoneInputComponent extends TextboxControlValueAccessorDirective<string> {
  /** The country's two-letter code, such as "US". */
  readonly country = input.required<string>();
  readonly placeholder = input('');

  private readonly masks = inject(Masks);
  private readonly field = viewChild<ElementRef<HTMLInputElement>>('field');

  constructor() {
    super();
    showText(this.field, () => {
      const number = this.current() ?? '';
      return this.country() === 'US' && /^(\+?1)?\d{1,10}$/.test(number) ? this.inUsForm(usDigitsOf(number)) : number;
    });
  }

  protected onTyping(field: HTMLInputElement): void {
    if (this.country() !== 'US') return this.report(field.value);
    const digits = usDigitsOf(field.value.replace(/^\+1/, '')).slice(0, 10);
    // Setting the value moves the caret to the end, so it is put back behind the same digit.
    const caret = this.inUsForm(field.value.slice(0, field.selectionStart ?? undefined)).length;
    field.value = this.inUsForm(digits);
    field.setSelectionRange(caret, caret);
    this.report(digits);
  }

  private inUsForm(text: string): string {
    return this.masks.digits(text, '(000) 000-0000');
  }
}
