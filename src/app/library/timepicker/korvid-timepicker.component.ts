import { afterNextRender, Component, type ElementRef, input, linkedSignal, model, viewChild } from '@angular/core';
import { type ParseResult, transformedValue } from '@angular/forms/signals';
import { TranslatePipe } from '@ngx-translate/core';
import { formatDate } from '#core/time/format-date';
import { FieldControlDirective } from '../field/field-control.directive';
import { FormAdapterDirective } from '../field/form-adapter.directive';
import { showText } from '../field/show-text';
import { atClockTime, type HalfOfDay, maskClock, timeOfDay, withColon } from './clock-time';

/**
 * A field for a time on a 12-hour clock. The date of `value` doesn't change. Null leaves the field empty; undefined
 * shows the current time. Text that isn't a time leaves the value unchanged and makes the form invalid.
 */
@Component({
  selector: 'lib-korvid-timepicker',
  imports: [FieldControlDirective, TranslatePipe],
  host: { class: 'input time' },
  template: `
    <input
      #field
      type="text"
      inputmode="numeric"
      autocomplete="off"
      [libFieldControl]="this"
      [fallbackName]="'lib.timepicker.time' | translate"
      [disabled]="disabled()"
      [placeholder]="placeholder() || '--:--'"
      (input)="onTyping(field)"
      (focus)="enter()"
      (click)="selectOnEntry(field)"
      (blur)="tidy()"
    />
    <button type="button" class="btn" [disabled]="disabled()" (click)="toggle()">
      {{ timeSuffix().toUpperCase() }}
      <span class="visually-hidden">{{ 'lib.timepicker.switchHalf' | translate }}</span>
    </button>
  `,
  styles: `
    :host > input,
    :host > input:focus {
      background: none;
      text-align: left;
    }
    :host > input {
      align-self: stretch;
    }
    .btn {
      min-width: 52px;
    }
  `,
})
export class KorvidTimepickerComponent extends FormAdapterDirective {
  readonly value = model<Date | null>();
  readonly placeholder = input<string>();
  readonly takesFocus = input(true);

  private readonly field = viewChild<ElementRef<HTMLInputElement>>('field');
  protected typed = '';
  /** Whether the field hasn't been clicked since it got the focus. */
  private isNew = false;
  /**
   * Whether the time was AM or PM when the member entered the field. Typed text keeps this half of the day: a "13:00"
   * that appears while the member is typing "11:00" must not change AM to PM.
   */
  private half?: HalfOfDay;
  private readonly text = transformedValue(this.value, {
    parse: (text: string) => this.read(text),
    format: (value) => {
      const clock = value === null ? '' : formatDate(value ?? new Date(), 'hh:mm');
      // Keep "1:05" as typed instead of "01:05", since the member may be about to make it "11:05".
      return withColon(this.typed).padStart(5, '0') === clock ? this.typed : clock;
    },
  });

  protected readonly timeSuffix = linkedSignal((): HalfOfDay =>
    (this.value() ?? new Date()).getHours() < 12 ? 'am' : 'pm',
  );

  constructor() {
    super();
    showText(this.field, this.text);
    afterNextRender(() => {
      if (!this.takesFocus()) return;
      this.field()?.nativeElement.focus();
      this.field()?.nativeElement.select();
    });
  }

  protected enter(): void {
    this.isNew = true;
    this.half = this.timeSuffix();
  }

  /** Selects the text at the first click, since a full field takes no more digits. Keeps the member's own selection. */
  protected selectOnEntry(field: HTMLInputElement): void {
    if (this.isNew && !this.typed && field.selectionStart === field.selectionEnd) field.select();
    this.isNew = false;
  }

  protected onTyping(field: HTMLInputElement): void {
    this.typed = maskClock(field.value);
    if (this.typed !== field.value) field.value = this.typed;
    this.text.set(this.typed);
  }

  protected tidy(): void {
    this.typed = '';
    this.half = undefined;
    const value = this.value();
    if (value && !this.holdsNonsense()) this.text.set(formatDate(value, 'hh:mm'));
  }

  protected toggle(): void {
    const value = this.value();
    if (!value) return this.timeSuffix.update((half) => (half === 'am' ? 'pm' : 'am'));
    const toggled = new Date(value);
    toggled.setHours((value.getHours() + 12) % 24);
    this.value.set(toggled);
  }

  protected override holdsNonsense(): boolean {
    return this.text.parseErrors().length > 0;
  }

  private read(text: string): ParseResult<Date> {
    const value = atClockTime(this.value() ?? timeOfDay(0, 0), text, this.half ?? this.timeSuffix());
    if (value) return { value };
    if (text) return { error: { kind: 'parse', message: 'lib.timepicker.invalid' } };
    return this.value() === null ? {} : { error: { kind: 'required' } };
  }
}
