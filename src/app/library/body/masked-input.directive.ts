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

/** What `masked-input.html` needs. */
export const MASKED_INPUT_PARTS = [FieldControlDirective, IconComponent, InputSuffixDirective] as const;

/** The base of a field whose form holds a value, not the typed text. Null is an empty field, or an unreadable one. */
@Directive({ host: { class: 'input' } })
export abstract class MaskedInputDirective<Value> extends FormAdapterDirective {
  readonly value = model<Value | null>(null);
  readonly placeholder = input<string>();
  /** Once the field was left, a tick or a warning sign stands at its end. */
  readonly withMark = input(false, { transform: booleanAttribute });
  /** Stands at the field's end while no mark does. */
  readonly icon = input<IconName>();
  /** For a text that cannot be read, in place of the field's own words. */
  readonly formatError = input<string>();
  /** `[formField]` sets it. */
  readonly touched = input(false);

  protected readonly masks = inject(Masks);
  private readonly field = viewChild<ElementRef<HTMLInputElement>>('field');
  /** Written anew when the value changes, or a signal that `write` has read, such as the units. */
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
    // Other units empty an unreadable text, and its error must go with it.
    effect(() => {
      if (!this.text() && this.text.parseErrors().length) untracked(() => this.text.set(''));
    });
  }

  /** The placeholder, unless one is given. */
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
    // A mask would put deleted marks back, and move the digits behind a correction.
    const isDeletion = (event as InputEvent).inputType?.startsWith('delete');
    if (!isDeletion && field.selectionStart === field.value.length) field.value = this.mask(field.value);
    this.text.set(field.value);
  }

  protected tidy(): void {
    const tidied = this.write(this.value());
    if (tidied && tidied !== this.text()) this.text.set(tidied);
  }
}
