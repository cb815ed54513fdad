import { _IdGenerator } from '@angular/cdk/a11y';
import { Component, computed, type ElementRef, inject, input, signal, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { MissingCodeComponent } from '#core/dialogs/missing-code.component';
import { IconComponent } from '#core/icons/icon.component';
import { LocalizedDatePipe } from '#core/language/localized-date.pipe';
import { type Day, readDay, today } from '#core/time/days';
import { injectDatePattern } from '#core/time/member-date';
import { FieldControlDirective } from '../field/field-control.directive';
import { TextboxControlValueAccessorDirective } from '../field/textbox-control-value-accessor.directive';
import { MonthCalendarComponent } from '../month-calendar/month-calendar.component';
import { PopupDirective } from '../popup/popup.directive';

/** A field for a day that is picked from a calendar, not typed. It accepts a `Day` or a `Date`, and emits a `Day`. */
@Component({
  selector: 'hv-date-picker',
  imports: [
    FieldControlDirective,
    IconComponent,
    LocalizedDatePipe,
    MissingCodeComponent,
    MonthCalendarComponent,
    PopupDirective,
    TranslatePipe,
  ],
  host: { class: 'dropdown' },
  template: `
    <label #box class="input" [class.date-pick--focus]="hasFocus()">
      <input
        #field
        type="text"
        role="combobox"
        aria-haspopup="dialog"
        readonly
        [libFieldControl]="this"
        [fallbackName]="'lib.datePicker.date' | translate"
        [attr.aria-expanded]="isOpen()"
        [attr.aria-controls]="calendarId"
        [placeholder]="placeholder() ?? dateFormat()"
        [value]="day() | localizedDate: dateFormat()"
        [disabled]="disabled()"
        (focus)="hasFocus.set(true)"
        (blur)="hasFocus.set(false)"
        (click)="isOpen.set(true)"
        (keydown)="openByKey($event)"
      />
      <svg appIcon="calendar" [class.muted]="!day()" />
    </label>
    <ng-template [libPopup]="box" [open]="isOpen()" (openChange)="leave()">
      <div
        #menu
        class="menu"
        role="dialog"
        tabindex="-1"
        [id]="calendarId"
        [attr.aria-label]="'lib.datePicker.chooseDay' | translate"
        (keydown.escape)="field.focus()"
      >
        @defer (on immediate) {
          <lib-month-calendar
            [value]="day()"
            [min]="min()"
            [max]="max()"
            [takesFocus]="true"
            (valueChange)="choose($event)"
          />
        } @error {
          <app-missing-code (told)="leave()" />
        }
      </div>
    </ng-template>
  `,
  styles: `
    :host {
      display: block;
      min-width: 0;
    }
    input:enabled {
      cursor: pointer;
    }
    /* As high as a month of six weeks, so that the arrows stay under the finger when it opens upwards. */
    .menu {
      flex: none;
      width: min(344px, 100vw - 16px);
      min-width: 0;
      min-height: calc(var(--control) + 320px);
      padding: var(--s3);
      outline: 0;
      pointer-events: auto;
    }
  `,
})
export class HvDatePickerComponent extends TextboxControlValueAccessorDirective<Day, Date> {
  readonly placeholder = input<string>();
  /** The first day that can be chosen. Null allows any past day. */
  readonly minDate = input<Day | Date | null>(today());
  readonly maxDate = input<Day | Date | null>();
  /** A pattern of `formatDate` that replaces the member's date format. */
  readonly format = input<string>();

  private readonly memberPattern = injectDatePattern();
  private readonly field = viewChild.required<ElementRef<HTMLElement>>('field');
  private readonly menu = viewChild<ElementRef<HTMLElement>>('menu');

  protected readonly calendarId = inject(_IdGenerator).getId('calendar-');
  protected readonly isOpen = signal(false);
  protected readonly hasFocus = signal(false);
  protected readonly dateFormat = computed(() => this.format() ?? this.memberPattern());
  protected readonly day = computed(() => readDay(this.current()));
  protected readonly min = computed(() => readDay(this.minDate()));
  protected readonly max = computed(() => readDay(this.maxDate()));

  protected openByKey(event: KeyboardEvent): void {
    if (!['Enter', ' ', 'ArrowDown'].includes(event.key)) return;
    event.preventDefault();
    this.isOpen.set(true);
  }

  protected choose(day: Day): void {
    // The month view moves the focus with a delay after an arrow key. Make it inert, or it would take the focus back.
    this.menu()?.nativeElement.setAttribute('inert', '');
    this.field().nativeElement.focus();
    this.leave();
    this.report(day);
  }

  protected override onFocusMoved({ relatedTarget }: FocusEvent): void {
    // In a browser without popovers, the calendar is outside the host element.
    const parts = [this.host, this.menu()?.nativeElement];
    // While the calendar draws another month, no element has the focus for a moment. This must not close it.
    const staysInside = relatedTarget ? parts.some((part) => part?.contains(relatedTarget as Node)) : this.isOpen();
    if (!staysInside) this.leave();
  }

  protected leave(): void {
    this.isOpen.set(false);
    this.touch.emit();
  }
}
