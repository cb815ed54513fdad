import { booleanAttribute, computed, Directive, ElementRef, inject, input, type OnInit } from '@angular/core';
import { fitDigits } from './fit-digits';

/**
 * Makes a field accept a duration: digits typed at the end move in from the right. Every edit emits an `input` and a
 * `change` event. The directive checks the text, not the keys, since phones don't report which key was pressed.
 */
@Directive({
  selector: 'input[timeFormatMask]',
  host: {
    inputmode: 'numeric',
    autocomplete: 'off',
    '[style.cursor]': '"default"',
    '(beforeinput)': 'textBeforeEdit = field.value',
    '(input)': 'report()',
    '(blur)': 'fitAtEnd()',
    '(compositionend)': 'fitAtEnd()',
  },
})
export class TimeFormatMaskDirective implements OnInit {
  /** Applies the directive. Its value has no effect. */
  readonly timeFormatMask = input('');
  /** The pattern of the duration, such as "00:00". Each 0 stands for a digit, any other character for a separator. */
  readonly maskPattern = input<string>();
  readonly includeHour = input(false, { transform: booleanAttribute });

  protected readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  protected textBeforeEdit = '';
  private readonly pattern = computed(() => this.maskPattern() || (this.includeHour() ? '00:00:00' : '00:00'));

  constructor() {
    // Listen in the capture phase, so that the field's other listeners see the fitted text.
    this.field.addEventListener('input', (event) => this.fitInsertion(event as InputEvent), { capture: true });
  }

  ngOnInit(): void {
    this.field.placeholder ||= this.includeHour() ? 'hh:mm:ss' : 'mm:ss';
  }

  protected report(): void {
    this.field.dispatchEvent(new Event('change', { bubbles: true }));
  }

  protected fitAtEnd(): void {
    const fitted = fitDigits(this.field.value, this.pattern());
    if (fitted === null || fitted === this.field.value) return;
    this.field.value = fitted;
    this.field.dispatchEvent(new Event('input', { bubbles: true }));
  }

  /** Leaves a composition alone until it ends. Otherwise, the keyboard would insert its digits a second time. */
  private fitInsertion({ inputType, isComposing }: InputEvent): void {
    const { value, selectionStart } = this.field;
    if (isComposing || !inputType?.startsWith('insert') || selectionStart !== value.length) return;
    this.field.value = fitDigits(value, this.pattern()) ?? this.textBeforeEdit;
  }
}
