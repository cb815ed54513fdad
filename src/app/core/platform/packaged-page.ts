import { ownPath } from '../outside/addresses';

/** From then on no step in the history is for this document. */
export let isLoadingAnew = false;

/**
 * A phone's shell serves nothing but the packaged files. So a page of ours is loaded by way of the start page, and
 * `openPackagedPage` goes on from there. It takes the place of the first one: a step back onto an address that an
 * earlier load has left behind would find no file. False where there is no shell, or the address is not ours.
 */
export function loadPackagedPage(url: string): boolean {
  const page = window.cordova && ownPath(url);
  if (!page) return false;
  isLoadingAnew = true;
  const load = () => location.replace(`/?${new URLSearchParams({ page })}`);
  const first = window.navigation?.entries().find(({ sameDocument }) => sameDocument);
  if (first) window.navigation.traverseTo(first.key).committed?.then(load, load);
  else load();
  return true;
}

/** Call it before the router reads the address. */
export function openPackagedPage(): void {
  const page = ownPath(new URLSearchParams(location.search).get('page'));
  if (page) history.replaceState(null, '', page);
}
