import { ownPath } from '../outside/addresses';

/**
 * A phone's shell serves nothing but the packaged files, so a page of ours is loaded by way of the start page. This
 * gives the address to load, and `openPackagedPage` goes on from there.
 */
export function loadableAddress(url: string): string {
  const page = window.cordova && ownPath(url);
  return page ? `/?${new URLSearchParams({ page })}` : url;
}

/** Call it before the router reads the address. */
export function openPackagedPage(): void {
  const page = ownPath(new URLSearchParams(location.search).get('page'));
  if (page) history.replaceState(null, '', page);
}
