const PAGE = 'korvid.page';

/**
 * A phone's shell serves nothing but the packaged files, so a page of ours is loaded by way of the start page. This
 * gives the address to load, and `openPackagedPage` goes on from there.
 */
export function loadableAddress(url: string): string {
  const { origin, pathname, search, hash } = new URL(url, location.origin);
  if (!window.cordova || origin !== location.origin) return url;
  sessionStorage.setItem(PAGE, pathname + search + hash);
  return '/';
}

/** Call it before the router reads the address. */
export function openPackagedPage(): void {
  const page = sessionStorage.getItem(PAGE);
  sessionStorage.removeItem(PAGE);
  if (page) history.replaceState(null, '', page);
}
