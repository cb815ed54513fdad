import { inject, linkedSignal, type Signal } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import type { TrainingDay } from '#schedule/schedule.records';
import { calendarDayOf } from '#schedule/session-rules';
import { WeeklyService } from '#schedule/weekly.service';

/** A copy of a day, for a dialog that stays open while its actions change that day. */
export class DayCopy {
  private readonly weekly = inject(WeeklyService);
  readonly value = linkedSignal(() => this.given());

  constructor(private readonly given: Signal<TrainingDay>) {}

  /** Reads the day again. If that fails, the copy stays as it is: the page under the dialog reports the failure. */
  async refresh(): Promise<void> {
    const day = await firstValueFrom(this.weekly.getNextDate(calendarDayOf(this.given()))).catch(() => null);
    if (day) this.value.set(day);
  }
}
