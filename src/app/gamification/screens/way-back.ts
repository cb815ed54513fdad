import { Location } from '@angular/common';
import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { CommonUtils } from '#core/common-utils';
import { SINGLE_DAY_ROUTE } from '#core/constants/routes';
import { type Day, writeDay } from '#core/time/days';

/** A phone goes back to its day page, on the given day; a wider window one step in the history. */
export function injectWayBack(): (day: Day) => void {
  const router = inject(Router);
  const location = inject(Location);
  return (day) => {
    if (!CommonUtils.isMobile()) return location.back();
    void router.navigate([SINGLE_DAY_ROUTE], { queryParams: { minDate: writeDay(day, 'MM/DD/YYYY') } });
  };
}
