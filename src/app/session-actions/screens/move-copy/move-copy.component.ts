import { Component, computed, inject, input, output, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { IconComponent } from '#core/icons/icon.component';
import { LocalizedDatePipe } from '#core/language/localized-date.pipe';
import { LocalstorageService } from '#core/session/localstorage.service';
import type { Day } from '#core/time/days';
import { datePatternOf } from '#core/time/date-order';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { MonthCalendarComponent } from '#library/month-calendar/month-calendar.component';
import type { ScheduleScope } from '#schedule/schedule-request.records';

/** Asks for the day to which a session, or a whole day, is moved or copied. */
@Component({
  selector: 'app-move-copy',
  imports: [DialogHeadComponent, IconComponent, LocalizedDatePipe, MonthCalendarComponent, TranslatePipe],
  template: `
    @let isMove = MoveOrCopy() === 'move';
    <lib-dialog-head (close)="closeModal()">
      <h2>{{ (isMove ? 'moveCopyComponent.moveSession' : 'moveCopyComponent.copySession') | translate }}</h2>
    </lib-dialog-head>
    <div class="input">
      <input
        readonly
        tabindex="-1"
        autocomplete="off"
        [attr.aria-label]="'lib.datePicker.date' | translate"
        [placeholder]="dateFormat()"
        [value]="selectedDate() | localizedDate: dateFormat()"
      />
      <svg appIcon="calendar" />
    </div>
    <lib-month-calendar [startAt]="fromDay()" [value]="selectedDate()" (valueChange)="selectedDate.set($event)" />
    <footer>
      <button type="button" class="btn btn-primary" [disabled]="!selectedDate()" (click)="decision(selectedDate()!)">
        {{ (isMove ? 'sessionMenu.move' : 'sessionMenu.copy') | translate }}
      </button>
    </footer>
  `,
  styles: `
    /* As high as a month of six weeks, so that the arrows stay under the finger. */
    lib-month-calendar {
      min-height: calc(var(--control) + 296px);
      margin-top: var(--s3);
    }
    :host > footer {
      margin-top: var(--s2);
    }
  `,
})
export class MoveCopyComponent {
  readonly MoveOrCopy = input<'move' | 'copy'>();
  /** Has no effect: the dialog has the same texts for a day and for a session. */
  readonly dayOrSession = input<ScheduleScope>();
  /** The day in whose month the calendar opens. */
  readonly fromDay = input<Day>();
  readonly displayModal = input<DisplayModal>();
  readonly setDate = output<Day>();

  private readonly athlete = inject(LocalstorageService).athlete;

  protected readonly selectedDate = signal<Day | null>(null);
  protected readonly dateFormat = computed(() =>
    datePatternOf(this.athlete(), this.athlete().prefDateFormat ? 'digits' : 'long'),
  );

  protected decision(date: Day): void {
    this.setDate.emit(date);
    this.closeModal();
  }

  protected closeModal(): void {
    this.displayModal()?.hide();
  }
}
