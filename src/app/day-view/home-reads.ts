import { inject } from '@angular/core';
import type { Observable } from 'rxjs';
import { ViewportService } from '#core/platform/viewport.service';
import { GeolocationService } from '#core/position/geolocation.service';
import { MemberPreferencesService } from '#core/profile/member-preferences.service';
import { mondayOf, sundayOf, today } from '#core/time/days';
import { WeeklyService } from '#schedule/weekly.service';

/**
 * Returns the requests whose answers the home page needs to show today's workout. They are sent before the page is
 * built. They must be identical to the page's own requests: otherwise, the page sends its own as well.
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
