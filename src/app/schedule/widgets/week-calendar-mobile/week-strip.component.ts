import { Component, computed, ElementRef, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Freshness } from '#core/http/freshness';
import { LocalizedDatePipe } from '#core/language/localized-date.pipe';
import { type Day, weekdayOf } from '#core/time/days';

/** The seven days of a week. The arrow keys select the next or previous day, also beyond the ends of the week. */
@Component({
  selector: 'app-week-strip',
  imports: [LocalizedDatePipe, TranslatePipe],
  template: `
    @for (day of week(); track $index) {
      @let weekday = 'days.' + weekdays[$index] | translate;
      @let date = day | localizedDate: 'DD';
      <button
        type="button"
        [class.is-active]="$index === column()"
        [class.is-today]="day === today()"
        [attr.aria-label]="weekday + ' ' + date + ', ' + (day | localizedDate: 'MMMM YYYY')"
        [attr.aria-pressed]="$index === column()"
        [attr.aria-current]="day === today() ? 'date' : null"
        [attr.tabindex]="$index === column() ? 0 : -1"
        (click)="picked.emit(day)"
        (keydown.arrowleft)="step($index, -1)"
        (keydown.arrowright)="step($index, 1)"
      >
        <span>{{ weekday }}</span>&ngsp;<b>{{ date }}</b>
      </button>
    }
  `,
  styles: 'button { -webkit-tap-highlight-color: transparent; }',
  host: { class: 'week-strip', role: 'toolbar', '[style.--day]': 'column()' },
})
export class WeekStripComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly week = input.required<Day[]>();
  readonly activeDay = input.required<Day>();
  readonly picked = output<Day>();
  /**
   * Emits 1 or -1 when an arrow key selects the next or the previous day. The parent component calculates the new day,
   * since several keys may be pressed before `activeDay` is updated here.
   */
  readonly stepped = output<number>();

  protected readonly weekdays = ['mon', 'tue', 'wed', 'thu', 'fri', 'sat', 'sun'];
  protected readonly today = inject(Freshness).today;
  protected readonly column = computed(() => weekdayOf(this.activeDay()));

  protected step(column: number, days: number): void {
    this.stepped.emit(days);
    this.host.querySelectorAll('button')[(column + days + 7) % 7]?.focus();
  }
}
