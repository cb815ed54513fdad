import { inject } from '@angular/core';
import { type CanActivateFn, RedirectCommand, Router } from '@angular/router';
import { DAILY_WORKOUT_ROUTE } from '#core/constants/routes';
import { presentDayNote } from '#core/platform/history-entry';
import { ViewportService } from '#core/platform/viewport.service';
import { dayInQuery, today, writeDay } from '#core/time/days';

/**
 * In a wide window, redirects from the home page to the page of one day, unless the address has `day` or `sessionId`.
 * The home page is then neither built nor added to the browser's history.
 */
export const wideHomeGuard: CanActivateFn = ({ queryParamMap }) => {
  if (inject(ViewportService).isMobile() || queryParamMap.has('day') || queryParamMap.has('sessionId')) return true;
  const named = dayInQuery(queryParamMap);
  const day = named ?? today();
  const queryParams = { day: writeDay(day, 'M/D/YYYY') };
  const page = inject(Router).createUrlTree([DAILY_WORKOUT_ROUTE], { queryParams });
  return new RedirectCommand(page, { state: presentDayNote(day, named) });
};
