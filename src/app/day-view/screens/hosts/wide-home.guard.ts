import { inject } from '@angular/core';
import { type CanActivateFn, Router } from '@angular/router';
import { DAILY_WORKOUT_ROUTE } from '#core/constants/routes';
import { ViewportService } from '#core/platform/viewport.service';
import { dayInQuery, today, writeDay } from '#core/time/days';

/** In a wide window the home page is the workout of the day. Decided before anything is built or enters the history. */
export const wideHomeGuard: CanActivateFn = ({ queryParamMap }) =>
  inject(ViewportService).isMobile() ||
  queryParamMap.has('day') ||
  queryParamMap.has('sessionId') ||
  inject(Router).createUrlTree([DAILY_WORKOUT_ROUTE], {
    queryParams: { day: writeDay(dayInQuery(queryParamMap) ?? today(), 'M/D/YYYY') },
  });
