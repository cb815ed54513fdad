import {
  afterNextRender,
  Component,
  computed,
  type ElementRef,
  input,
  linkedSignal,
  output,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { formatDate } from '#core/time/format-date';
import { FieldDirective } from '../field/field.directive';
import { showText } from '../field/show-text';
import { atClockTime, type HalfOfDay, maskClock, timePattern } from './clock-time';

/** A time of day on the 12-hour clock. It shows what it is given; what it emits keeps the date of `value`. */
@Component({
  selector: 'lib-korvid-timepicker',
  imports: [TranslatePipe],
  host: { class: 'input time' },
  template: `
    <input
      #field
      type="text"
      inputmode="numeric"
      autocomplete="off"
      required
      [attr.id]="inputId()"
      [attr.aria-label]="ariaLabel() ?? (inputId() ? null : ('lib.timepicker.time' | translate))"
      [attr.aria-describedby]="describedBy()"
      [attr.aria-invalid]="isFaulty() || null"
      [class.error]="isFaulty()"
      [disabled]="disabled()"
      [placeholder]="placeholder() || '--:--'"
      (input)="onTyping(field)"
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
export class KorvidTimepickerComponent extends FieldDirective {
  readonly value = input<Date | null>();
  readonly placeholder = input<string>();
  readonly takesFocus = input(true);
  readonly disabled = input(false);
  readonly valueChange = output<Date>();

  private readonly field = viewChild<ElementRef<HTMLInputElement>>('field');
  private readonly shown = computed(() => this.value() ?? new Date());
  private readonly clock = computed(() => formatDate(this.shown(), 'hh:mm'));
  /** "1:05" on the way to "11:05" comes back as "01:05", and must not be rewritten under the member's fingers. */
  private readonly text = linkedSignal<string, string>({
    source: this.clock,
    computation: (clock, typed) => (typed?.value.padStart(5, '0') === clock ? typed.value : clock),
  });

  /** False while the text is no time: then the last value reported is not what the member sees. */
  readonly holdsTime = computed(() => timePattern.test(this.text()));
  protected readonly timeSuffix = computed<HalfOfDay>(() => (this.shown().getHours() < 12 ? 'am' : 'pm'));
  /** While it holds, `value` is not what the field shows. */
  readonly isFaulty = computed(() => !this.isValid() || !this.holdsTime());

  constructor() {
    super();
    showText(this.field, this.text);
    afterNextRender(() => {
      if (!this.takesFocus()) return;
      this.field()?.nativeElement.focus();
      this.field()?.nativeElement.select();
    });
  }

  protected onTyping(field: HTMLInputElement): void {
    const text = maskClock(field.value);
    if (text !== field.value) field.value = text;
    this.text.set(text);
    const value = this.value();
    const typed = value && atClockTime(value, text, this.timeSuffix());
    if (typed) this.valueChange.emit(typed);
  }

  protected tidy(): void {
    this.text.update((text) => (timePattern.test(text) ? text.padStart(5, '0') : text));
  }

  protected toggle(): void {
    const value = this.value();
    if (!value) return;
    const toggled = new Date(value);
    toggled.setHours((value.getHours() + 12) % 24);
    this.valueChange.emit(toggled);
  }
}
