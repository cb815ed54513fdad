import { booleanAttribute, computed, Directive, ElementRef, inject, input, type OnInit } from '@angular/core';
import type { ControlValueAccessor } from '@angular/forms';
import { provideFormAdapter } from '../field/form-adapter.directive';
import { fitDigits } from './fit-digits';

/**
 * A duration field: digits typed at the end move in from the right. Every edit reaches the form and raises
 * a `change` event. It follows the text and not the keys, because a phone's keyboard does not name its keys.
 */
@Directive({
  selector: 'input[timeFormatMask]',
  providers: [provideFormAdapter(() => TimeFormatMaskDirective)],
  host: {
    inputmode: 'numeric',
    autocomplete: 'off',
    '[style.cursor]': '"default"',
    '(beforeinput)': 'textBeforeEdit = field.value',
    '(input)': 'report()',
    '(blur)': 'fitOnLeaving()',
  },
})
export class TimeFormatMaskDirective implements ControlValueAccessor, OnInit {
  /** Screens may name an event here; it makes no difference. */
  readonly timeFormatMask = input('');
  /** "0" is a digit, anything else a separator. */
  readonly maskPattern = input<string>();
  readonly includeHour = input(false, { transform: booleanAttribute });

  protected readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  protected textBeforeEdit = '';
  private readonly pattern = computed(() => this.maskPattern() || (this.includeHour() ? '00:00:00' : '00:00'));
  private tellForm: (text: string) => void = () => undefined;
  private markTouched: () => void = () => undefined;

  constructor() {
    // Capturing, so that the field's other listeners see the fitted text.
    this.field.addEventListener('input', (event) => this.fitInsertion(event as InputEvent), { capture: true });
  }

  ngOnInit(): void {
    this.field.placeholder ||= this.includeHour() ? 'hh:mm:ss' : 'mm:ss';
  }

  writeValue(text: string | null | undefined): void {
    this.field.value = text ?? '';
  }

  registerOnChange(tellForm: (text: string) => void): void {
    this.tellForm = tellForm;
  }

  registerOnTouched(markTouched: () => void): void {
    this.markTouched = markTouched;
  }

  setDisabledState(isDisabled: boolean): void {
    this.field.disabled = isDisabled;
  }

  protected report(): void {
    this.tellForm(this.field.value);
    this.field.dispatchEvent(new Event('change', { bubbles: true }));
  }

  protected fitOnLeaving(): void {
    const fitted = fitDigits(this.field.value, this.pattern());
    if (fitted === null) return;
    if (fitted !== this.field.value) {
      this.field.value = fitted;
      this.report();
    }
    this.markTouched();
  }

  private fitInsertion({ inputType }: InputEvent): void {
    const { value, selectionStart } = this.field;
    if (!inputType?.startsWith('insert') || selectionStart !== value.length) return;
    this.field.value = fitDigits(value, this.pattern()) ?? this.textBeforeEdit;
  }
}
