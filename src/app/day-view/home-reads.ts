import { inject } from '@angular/core';
import type { Observable } from 'rxjs';
import { ViewportService } from '#core/platform/viewport.service';
import { GeolocationService } from '#core/position/geolocation.service';
import { MemberPreferencesService } from '#core/profile/member-preferences.service';
import { mondayOf, sundayOf, today } from '#core/time/days';
import { WeeklyService } from '#schedule/weekly.service';

/**
 * Returns what the home page reads before it can show today's workout. These requests must be the same as the page's
 * own, or they are sent twice.
 */
export function homeReads(): Observable<unknown>[] {
  const weekly = inject(WeeklyService);
  return [
    inject(ViewportService).isMobile()
      ? weekly.getMultiWeekSchedule(mondayOf(today()), sundayOf(today()))
      : weekly.getNextDate(today(), inject(GeolocationService).lastKnownPosition()),
    inject(MemberPreferencesService).getMemberPreferences(),
  ];
}
