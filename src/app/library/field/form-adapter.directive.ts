import { Directive, forwardRef, type Provider, signal, type Type } from '@angular/core';
import { type ControlValueAccessor, NG_VALUE_ACCESSOR } from '@angular/forms';
import { FieldDirective } from './field.directive';

export const provideFormAdapter = (widget: () => Type<ControlValueAccessor>): Provider => ({
  provide: NG_VALUE_ACCESSOR,
  useExisting: forwardRef(widget),
  multi: true,
});

/** The plumbing between a widget and the form control that is placed on it. */
@Directive()
export abstract class FormAdapterDirective<Value> extends FieldDirective implements ControlValueAccessor {
  protected readonly isDisabled = signal(false);
  protected tellForm: (value: Value) => void = () => undefined;
  private markTouched: () => void = () => undefined;

  abstract writeValue(value: Value | null): void;

  registerOnChange(tellForm: (value: Value) => void): void {
    this.tellForm = tellForm;
  }

  registerOnTouched(markTouched: () => void): void {
    this.markTouched = markTouched;
  }

  setDisabledState(isDisabled: boolean): void {
    this.isDisabled.set(isDisabled);
  }

  onBlur(): void {
    this.markTouched();
  }
}
