import { Directive, ElementRef, inject, input, output } from '@angular/core';
import { FieldDirective } from './field.directive';

/** Selectors for the element that `focus()` focuses, in order of preference. */
const TAKES_FOCUS = ['[role=textbox], input:checked, [aria-pressed=true]', 'input, button'];

/**
 * The base of a widget that can be used with `[formField]`, which needs `disabled`, `touch` and `focus` besides the
 * value.
 */
@Directive({ host: { '(focusout)': 'onFocusMoved($event)' } })
export abstract class FormAdapterDirective extends FieldDirective {
  readonly disabled = input(false);
  readonly touch = output();

  protected readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  focus(options?: FocusOptions): void {
    const control = TAKES_FOCUS.map((selector) => this.host.querySelector<HTMLElement>(selector)).find(Boolean);
    if (control) control.focus(options);
    else this.host.scrollIntoView({ block: 'nearest' });
  }

  protected onFocusMoved({ relatedTarget }: FocusEvent): void {
    if (!this.host.contains(relatedTarget as Node | null)) this.touch.emit();
  }
}
