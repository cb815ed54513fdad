import {
  booleanAttribute,
  computed,
  Directive,
  effect,
  type ElementRef,
  inject,
  input,
  model,
  untracked,
  viewChild,
} from '@angular/core';
import { type ParseResult, transformedValue } from '@angular/forms/signals';
import type { IconName } from '#core/icons/icon-names';
import { IconComponent } from '#core/icons/icon.component';
import { FieldControlDirective } from '../field/field-control.directive';
import { FormAdapterDirective } from '../field/form-adapter.directive';
import { showText } from '../field/show-text';
import { InputSuffixDirective } from '../input-with-suffix/input-suffix.directive';
import { Masks } from './masks';

/** What a component must import to use the template `masked-input.html`. */
export const MASKED_INPUT_PARTS = [FieldControlDirective, IconComponent, InputSuffixDirective] as const;

/** The base of a field that parses its text into a value: null while the text is empty or can't be parsed. */
@Directive({ host: { class: 'input' } })
export abstract class MaskedInputDirective<Value> extends FormAdapterDirective {
  readonly value = model<Value | null>(null);
  readonly placeholder = input<string>();
  /** Whether a tick or a warning sign appears at the field's end once the member has left the field. */
  readonly withMark = input(false, { transform: booleanAttribute });
  /** Shown at the field's end while there is no tick or warning sign. */
  readonly icon = input<IconName>();
  /** Replaces the field's own error message for text that can't be parsed. */
  readonly formatError = input<string>();
  /** Whether the member has left the field. `[formField]` sets this input. */
  readonly touched = input(false);

  protected readonly masks = inject(Masks);
  private readonly field = viewChild<ElementRef<HTMLInputElement>>('field');
  /**
   * The field's text. It is formatted anew when the value changes, or anything else that `write` reads, such as the
   * units.
   */
  private readonly text = transformedValue(this.value, {
    parse: (text: string): ParseResult<Value | null> => {
      const value = text ? this.read(text) : null;
      if (!text || value !== null) return { value };
      return { value, error: { kind: 'parse', message: this.formatError() ?? this.unreadable() } };
    },
    format: (value) => this.write(value),
  });

  protected readonly mark = computed((): 'check' | 'alert-circle' | undefined => {
    if (!this.withMark() || !this.touched()) return undefined;
    if (this.looksWrong()) return 'alert-circle';
    return this.value() === null ? undefined : 'check';
  });

  constructor() {
    super();
    showText(this.field, this.text);
    // A change of units clears text that can't be parsed, so clear its error too.
    effect(() => {
      if (!this.text() && this.text.parseErrors().length) untracked(() => this.text.set(''));
    });
  }

  /** Returns the default placeholder. */
  protected abstract pattern(): string;
  protected abstract mask(text: string): string;
  protected abstract read(text: string): Value | null;
  protected abstract write(value: Value | null): string;

  protected unreadable(): string {
    return 'profile.validationMsg.invalidFormat';
  }

  protected unit(): string {
    return '';
  }

  protected keyboard(): string {
    return 'numeric';
  }

  protected onTyping(field: HTMLInputElement, event: Event): void {
    // Mask only text that is added at the end. Otherwise, deleted separators would return, and a correction would move
    // the digits after it.
    const isDeletion = (event as InputEvent).inputType?.startsWith('delete');
    if (!isDeletion && field.selectionStart === field.value.length) field.value = this.mask(field.value);
    this.text.set(field.value);
  }

  protected tidy(): void {
    const tidied = this.write(this.value());
    if (tidied && tidied !== this.text()) this.text.set(tidied);
  }
}
