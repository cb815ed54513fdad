import { Location } from '@angular/common';
import { inject } from '@angular/core';
import { Router, type UrlTree } from '@angular/router';
import { dayInQuery, today } from '../time/days';

/** What a step back would lead to, where the browser tells. It passes over the second place of a first page. */
function formerAddress(): URL | undefined {
  const here = window.navigation?.currentEntry;
  if (!here) return undefined;
  const below = window.navigation.entries().slice(0, here.index).reverse();
  const isPassed = below[0]?.sameDocument && below[0].url === here.url;
  const url = below[isPassed ? 1 : 0]?.url;
  return url ? new URL(url) : undefined;
}

const dayOf = ({ searchParams }: URL) => dayInQuery(searchParams) ?? today();

/**
 * For a page's own arrow, which leads to a certain page. From there a step back must lead on, not here again: so a member
 * who came from that page, and from that day of it, goes a step back too, and for any other it takes this page's place.
 */
export function injectWayUp(): (page: string | UrlTree, isThere?: (path: string) => boolean) => void {
  const router = inject(Router);
  const location = inject(Location);
  return (page, isThere) => {
    const [former, target] = [formerAddress(), new URL(String(page), window.location.origin)];
    isThere ??= (path) => path === target.pathname && dayOf(former!) === dayOf(target);
    if (former && isThere(former.pathname)) location.back();
    else void router.navigateByUrl(page, { replaceUrl: true });
  };
}
