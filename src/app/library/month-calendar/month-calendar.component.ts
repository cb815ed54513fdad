import {
  afterNextRender,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  linkedSignal,
  output,
  untracked,
  ViewEncapsulation,
} from '@angular/core';
import { DateAdapter, MAT_DATE_FORMATS, MAT_NATIVE_DATE_FORMATS } from '@angular/material/core';
import { MatMonthView } from '@angular/material/datepicker';
import { TranslatePipe } from '@ngx-translate/core';
import { Freshness } from '#core/http/freshness';
import { IconComponent } from '#core/icons/icon.component';
import { LocalizedDatePipe } from '#core/language/localized-date.pipe';
import { TranslationService } from '#core/language/translation.service';
import { addDays, type Day, dayOf, daysBetween, mondayOf, sundayOf, toDate, today } from '#core/time/days';
import { CalendarDateAdapter } from './calendar-date-adapter';

export interface DayMark {
  day: Day;
  /** CSS classes of the dot below the day, such as "race" or "devel". */
  kind: string;
  /** What the dot means, for screen readers. */
  label?: string;
}

const monthOf = (day: Day) => day.slice(0, 7);

/**
 * A calendar of one month. Material's month view provides the grid, the keyboard control and the accessible names. The
 * marks and the days of the neighbouring months, which it lacks, are drawn over it. Inside an element with the CSS
 * class of a training phase, the chosen day has that phase's colour.
 */
@Component({
  selector: 'lib-month-calendar',
  imports: [IconComponent, LocalizedDatePipe, MatMonthView, TranslatePipe],
  providers: [
    { provide: DateAdapter, useClass: CalendarDateAdapter },
    { provide: MAT_DATE_FORMATS, useValue: MAT_NATIVE_DATE_FORMATS },
  ],
  encapsulation: ViewEncapsulation.None,
  host: { '[class.hides-weekdays]': '!showWeekdays()' },
  templateUrl: './month-calendar.component.html',
  styleUrl: './month-calendar.component.css',
})
export class MonthCalendarComponent {
  /** The chosen day, whose month is shown. The parent component must pass each new choice back in. */
  readonly value = input<Day | null>();
  /** The day whose month is shown while no day is chosen. By default, today. */
  readonly startAt = input<Day>();
  readonly min = input<Day | null>();
  readonly max = input<Day | null>();
  readonly marks = input<readonly DayMark[]>([]);
  /**
   * Whether to show the month's name and the arrows. A parent component with its own header changes the month through
   * `value`.
   */
  readonly showHeader = input(true);
  readonly showWeekdays = input(true);
  readonly takesFocus = input(false);
  /** Emits every picked day, even if it is already chosen. */
  readonly valueChange = output<Day>();
  /** Emits when the arrows or the keyboard lead to another month, with the day that is active there. */
  readonly monthChange = output<Day>();

  private readonly timeZone = inject(Freshness).timeZone;
  private readonly adapter = inject<DateAdapter<Date>>(DateAdapter);
  private readonly language = inject(TranslationService).language;
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected readonly activeDay = linkedSignal(() => this.withinBounds(this.value() ?? this.startAt() ?? today()));
  protected readonly activeDate = computed(() => this.dateOf(this.activeDay())!);
  protected readonly selected = computed(() => this.dateOf(this.value()));
  protected readonly minDate = computed(() => this.dateOf(this.min()));
  protected readonly maxDate = computed(() => this.dateOf(this.max()));

  private readonly month = computed(() => monthOf(this.activeDay()));
  private readonly firstDay = computed(() => `${this.month()}-01`);
  private readonly lastDay = computed(() => addDays(`${monthOf(addDays(this.firstDay(), 31))}-01`, -1));
  protected readonly hasPrevious = computed(() => this.allows(addDays(this.firstDay(), -1)));
  protected readonly hasNext = computed(() => this.allows(addDays(this.lastDay(), 1)));

  protected readonly cells = computed(() => {
    const monday = mondayOf(this.firstDay());
    return Array.from({ length: daysBetween(monday, sundayOf(this.lastDay())) + 1 }, (_, index) => {
      const day = addDays(monday, index);
      return { day, isOutside: monthOf(day) !== this.month(), mark: this.marks().find((mark) => mark.day === day) };
    });
  });
  protected readonly spokenMarks = computed(() =>
    this.marks().filter(({ day, label }) => label && monthOf(day) === this.month()),
  );

  constructor() {
    // Setting the locale makes the month view redraw itself, which it doesn't do for new bounds or another time zone.
    effect(() => {
      this.timeZone();
      this.min();
      this.max();
      const language = this.language();
      untracked(() => this.adapter.setLocale(language));
    });
    afterNextRender(() => {
      if (this.takesFocus())
        this.host.querySelector<HTMLElement>('.mat-calendar-body-active')?.focus({ preventScroll: true });
    });
  }

  protected allows(day: Day): boolean {
    return this.withinBounds(day) === day;
  }

  protected step(months: number): void {
    this.moveTo(this.adapter.addCalendarMonths(this.activeDate(), months));
  }

  protected moveTo(date: Date): void {
    const day = this.withinBounds(dayOf(date));
    const leavesMonth = monthOf(day) !== this.month();
    this.activeDay.set(day);
    if (leavesMonth) this.monthChange.emit(day);
  }

  protected pick(picked: Date | Day | null): void {
    if (picked) this.valueChange.emit(picked instanceof Date ? dayOf(picked) : picked);
  }

  private dateOf(day: Day | null | undefined): Date | null {
    this.timeZone();
    return day ? toDate(day) : null;
  }

  private withinBounds(day: Day): Day {
    const [min, max] = [this.min(), this.max()];
    if (min && day < min) return min;
    return max && day > max ? max : day;
  }
}
