import { inject, Service } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { ApiService } from '#core/http/api.service';
import { inWeekOrder } from './schedule-slots';
import type { DaySchedule } from './weekly-schedule.records';

const PATH = '/athletesvcs/member-schedule-preference';

@Service()
export class AdvancedSchedulePreferencesService {
  private readonly api = inject(ApiService);

  /** Returns the days of the weekly pattern with Monday first, whatever their order in the answer. */
  getMemberSchedulePreferences(): Observable<DaySchedule[]> {
    return this.api.request<DaySchedule[] | null>('GET', PATH).pipe(map((week) => inWeekOrder(week ?? [])));
  }

  updateSchedulePreferences(week: DaySchedule[]): Observable<unknown> {
    return this.api.send('POST', PATH, week);
  }
}
