import { Directive, ElementRef, inject } from '@angular/core';
import { pastedNumber } from './pasted-number';

/** Which numbers a field accepts. "signed" means whole numbers that may begin with a minus; "off" allows any text. */
export type NumberKind = 'whole' | 'signed' | 'decimal' | 'off';

const hasComma = (language: string) => (0.5).toLocaleString(language).charAt(1) === ',';

/**
 * Returns the decimal mark that the member can type. It is a comma if the language of the page or the device uses one:
 * the number pad of a German or Spanish phone has no point.
 */
const decimalMark = () => ([document.documentElement.lang || 'en', navigator.language].some(hasComma) ? ',' : '.');

/**
 * The base of the directives that only let numbers into a field. They check the text before it is inserted, not the
 * keys: other keys keep working, and phones don't report which key was pressed.
 */
@Directive({
  host: {
    '(beforeinput)': 'filterTyping($event)',
    '(paste)': 'filterPaste($event)',
    '(input)': 'endedAt = undefined',
    '(blur)': 'endedAt = undefined',
    '(compositionend)': 'takeOffSpaces()',
  },
})
export abstract class NumberFilterDirective {
  private readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  /**
   * The text and the caret position at which a decimal mark was typed into a field for whole numbers. Digits typed
   * there next would be decimals, so they are ignored.
   */
  protected endedAt?: string;

  protected abstract kind(): NumberKind;

  protected filterTyping(event: InputEvent): void {
    if (this.kind() === 'off' || !event.data) return;

    const { value, selectionStart, selectionEnd } = this.field;
    const [start, end] = [selectionStart ?? value.length, selectionEnd ?? value.length];
    const [before, after] = [value.slice(0, start), value.slice(end)];
    const place = [value, start, end].join();
    // Dictation and some phones' keyboards add a space to a number.
    const text = event.data.trim();
    const isDecimalMark = text === decimalMark();
    if (isDecimalMark && this.kind() !== 'decimal' && /\d$/.test(before)) this.endedAt = place;

    const typed = isDecimalMark ? '.' : text;
    const fits = /^\d+$/.test(typed) ? place !== this.endedAt : this.takesMark(typed, before, after);
    if (fits && typed === event.data) return;

    event.preventDefault();
    if (!fits || selectionStart === null || !event.cancelable) return;
    this.field.setRangeText(typed, start, end, 'end');
    this.announce('insertText');
  }

  protected filterPaste(event: ClipboardEvent): void {
    const kind = this.kind();
    if (kind === 'off') return;
    event.preventDefault();
    const number = pastedNumber(event.clipboardData?.getData('text/plain') ?? '', kind, decimalMark());
    if (!number) return;

    this.field.value = number;
    this.announce('insertFromPaste');
  }

  /** Removes the spaces around a number that was composed. During a composition, no edit can be refused or changed. */
  protected takeOffSpaces(): void {
    const number = this.field.value.trim();
    if (this.kind() === 'off' || number === this.field.value) return;
    this.field.value = number;
    this.announce('insertText');
  }

  /** Whether the field accepts a text with a minus or a decimal point between `before` and `after`. */
  private takesMark(typed: string, before: string, after: string): boolean {
    if (this.kind() === 'signed') return !!typed && /^-\d*$/.test(before + typed + after);
    return this.kind() === 'decimal' && /^\d*\.\d*$/.test(typed) && !(before + after).includes('.');
  }

  private announce(inputType: string): void {
    this.field.dispatchEvent(new InputEvent('input', { inputType, bubbles: true }));
    this.field.dispatchEvent(new Event('change', { bubbles: true }));
  }
}
