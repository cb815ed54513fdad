import { Location } from '@angular/common';
import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { CommonUtils } from '#core/common-utils';
import { SINGLE_DAY_ROUTE, WEEKLY_XP_ROUTE } from '#core/constants/routes';
import { injectWayUp } from '#core/platform/way-up';
import { type Day, today, writeDay } from '#core/time/days';

/** Returns a function that leads back to the weekly XP page, or to the profile if the member came from there. */
export function injectWayToWeeklyXp(): (minDate?: string) => void {
  const router = inject(Router);
  const wayUp = injectWayUp();
  return (minDate = today()) =>
    wayUp(router.createUrlTree([WEEKLY_XP_ROUTE], { queryParams: { minDate, weeks: 1 } }), (path) =>
      path.startsWith(WEEKLY_XP_ROUTE),
    );
}

/** Returns a function that leads back: on a phone to the home page with the given day, else one step in the history. */
export function injectWayBack(): (day: Day) => void {
  const router = inject(Router);
  const location = inject(Location);
  const wayUp = injectWayUp();
  return (day) => {
    if (!CommonUtils.isMobile()) return location.back();
    wayUp(router.createUrlTree([SINGLE_DAY_ROUTE], { queryParams: { minDate: writeDay(day, 'MM/DD/YYYY') } }));
  };
}
