import { Component, computed, effect, input, linkedSignal, output } from '@angular/core';
import { EDIT_DEBOUNCE_MS } from '#core/constants/app-constants';
import { FieldComponent } from '#library/field/field.component';
import { TimeFormatPipe } from '#library/pipes/time-format.pipe';
import { hhmmOf, LeftRightArrowChangeValueComponent } from '#library/stepper/left-right-arrow-change-value.component';
import { plannedSecondsOf } from '#schedule/planned-time';
import type { Bounds } from './bounds';

/**
 * A labelled field for one value of a session, with buttons that change the value in steps. If `kind` is "typed time",
 * the value can also be typed.
 */
@Component({
  selector: 'app-session-value',
  imports: [FieldComponent, LeftRightArrowChangeValueComponent, TimeFormatPipe],
  template: `
    <lib-field [label]="label()">
      @if (isLocked()) {
        <span class="locked">{{ kind() === 'number' ? value() : (clock() | timeFormat) || '--:--' }}</span>
      } @else {
        <lib-left-right-arrow-change-value
          [ctrlType]="kind() === 'number' ? 'NUMBER' : 'TIME'"
          [displayValue]="value()"
          [buttons]="buttons()"
          [tooltip]="tooltip()"
          [isTooltipOpen]="isTooltipOpen()"
          [isValid]="isValid()"
          [isEditable]="kind() === 'typed time'"
          [isEnabledPreviousButton]="start() > bounds().least"
          [isEnableNextButton]="start() < bounds().most"
          (onDecrementValue)="step(-1)"
          (onIncrementValue)="step(1)"
          (onChangeInputValue)="typed.set($event)"
          (editEnded)="applyTyped()"
        />
      }
    </lib-field>
  `,
  styles: '.locked { min-height: 44px; align-content: center; font: var(--type-strong); }',
})
export class SessionValueComponent {
  readonly label = input.required<string>();
  /** The number, or the time in seconds. NaN for a time that isn't set or was typed wrongly. */
  readonly value = input.required<number>();
  readonly bounds = input.required<Bounds>();
  readonly kind = input<'number' | 'time' | 'typed time'>('number');
  readonly buttons = input<'arrows' | 'signs'>('arrows');
  readonly tooltip = input<string>();
  readonly isTooltipOpen = input<boolean>();
  readonly isValid = input(true);
  /** Whether to show the value without buttons, since it can't be changed. */
  readonly isLocked = input(false);
  /** The id of the session that has the value. When it changes, a typed time that wasn't emitted yet is dropped. */
  readonly subject = input<unknown>();
  readonly valueChange = output<number>();

  protected readonly typed = linkedSignal({ source: this.subject, computation: () => '' });
  protected readonly clock = computed(() => hhmmOf(this.value()));
  protected readonly start = computed(() => this.value() || 0);

  constructor() {
    effect((onCleanup) => {
      if (!this.typed()) return;
      const timer = setTimeout(() => this.applyTyped(), EDIT_DEBOUNCE_MS);
      onCleanup(() => clearTimeout(timer));
    });
  }

  /**
   * Emits a typed time at once. Call this before using the value: on phones, pressing a button doesn't blur the field.
   */
  applyTyped(): void {
    const text = this.typed();
    this.typed.set('');
    if (text) this.valueChange.emit(plannedSecondsOf(text) ?? NaN);
  }

  protected step(direction: 1 | -1): void {
    const { least, most, step } = this.bounds();
    this.typed.set('');
    this.valueChange.emit(Math.min(most, Math.max(least, this.start() + direction * step)));
  }
}
