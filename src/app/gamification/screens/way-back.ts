import { Location } from '@angular/common';
import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { CommonUtils } from '#core/common-utils';
import { SINGLE_DAY_ROUTE, WEEKLY_XP_ROUTE } from '#core/constants/routes';
import { type Day, today, writeDay } from '#core/time/days';

/**
 * Back to the weekly points. From there one step back must lead on, not here again: so a member who came from that page
 * goes a step back too, and for any other it takes this page's place.
 */
export function injectWayToWeeklyXp(): (minDate?: string) => void {
  const router = inject(Router);
  const location = inject(Location);
  return (minDate = today()) => {
    const entries = window.navigation?.entries() ?? [];
    const before = entries[(window.navigation?.currentEntry?.index ?? 0) - 1]?.url;
    // The profile lies below that page.
    if (before && new URL(before).pathname.startsWith(WEEKLY_XP_ROUTE)) return location.back();
    void router.navigate([WEEKLY_XP_ROUTE], { queryParams: { minDate, weeks: 1 }, replaceUrl: true });
  };
}

/** A phone goes back to its day page, on the given day; a wider window one step in the history. */
export function injectWayBack(): (day: Day) => void {
  const router = inject(Router);
  const location = inject(Location);
  return (day) => {
    if (!CommonUtils.isMobile()) return location.back();
    void router.navigate([SINGLE_DAY_ROUTE], { queryParams: { minDate: writeDay(day, 'MM/DD/YYYY') } });
  };
}
