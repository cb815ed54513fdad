import { Location } from '@angular/common';
import { inject } from '@angular/core';
import { Router, type UrlTree } from '@angular/router';
import { dayInQuery, today } from '../time/days';

/**
 * Returns the address to which a step back leads, if the browser can tell. Skips the extra history entry that
 * `core/dialogs/layers.ts` gives the first page.
 */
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
 * Returns a function that opens the page to which a back arrow leads. If the member came from that page, with the same
 * day, the function takes a step back in the history. Otherwise that page replaces this one in the history. Either way,
 * a step back from there doesn't return here.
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
