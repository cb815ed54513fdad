import { ownPath } from '../outside/addresses';

/** Whether `loadPackagedPage` is replacing this document. Steps in the history are then ignored. */
export let isLoadingAnew = false;

/**
 * Reloads the application at the given page, inside the phone's shell. Returns false without a shell, or if the address
 * leads elsewhere. The shell only serves the packaged files, so this loads the start page, and `openPackagedPage` opens
 * the right one from there. The start page replaces the first history entry of this document: a step back to an address
 * from an earlier load would find no file.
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

/** Opens the page that `loadPackagedPage` has asked for. Call this before the router reads the address. */
export function openPackagedPage(): void {
  const page = ownPath(new URLSearchParams(location.search).get('page'));
  if (page) history.replaceState(null, '', page);
}
