import { effect, untracked } from '@angular/core';
import { phoneShell } from '../outside/phone-shell';
import { isLoadingAnew } from '../platform/packaged-page';

type Close = () => unknown;

/** What lies over the page, the uppermost last: dialogs, sheets, panels, open lists. */
const layers: Close[] = [];
const browser = 'navigation' in window ? window.navigation : undefined;
/** Where the latest step in the history began. */
let origin: NavigationHistoryEntry | undefined;
/** The step that is being reverted, and the layer that it closes. */
let returning: { to: NavigationHistoryEntry; layer: Close } | undefined;

/**
 * Makes a step in the browser's history, such as a phone's back button, close the uppermost layer instead of leading to
 * another page. A page can't prevent every such step, so the step is reverted before the router notices it: call this
 * before the router starts.
 */
export function watchHistory(): void {
  browser?.addEventListener('currententrychange', ({ from, navigationType }) => {
    origin = navigationType === 'traverse' ? from : undefined;
    // Another page has opened and replaced the entry to return to.
    if (navigationType === 'push') returning = undefined;
  });
  addEventListener('popstate', (step) => {
    const here = browser?.currentEntry;
    const uppermost = layers.at(-1);
    if (isLoadingAnew) return step.stopImmediatePropagation();
    if (!browser) return stepDown(step);
    if (!here || !origin) return;
    if (uppermost) returning ??= { to: origin, layer: uppermost };

    if (returning) {
      step.stopImmediatePropagation();
      const { to, layer } = returning;
      if (to.key !== here.key) return takeStepBack(to);
      returning = undefined;
      if (layers.includes(layer)) layer();
    } else if (history.state?.isGuard) {
      const passesBy = origin.index === here.index + 1;
      // Clear the marker, so that this is an ordinary page for a member who stays or returns.
      history.replaceState({ ...history.state, isGuard: false }, '', passesBy ? origin.url : null);
      if (!passesBy) return;
      step.stopImmediatePropagation();
      if (phoneShell.isPresent && !browser?.canGoBack) phoneShell.exit();
      else history.back();
    }
  });
}

/** Reverts the step. Tries again if another step, of which the page may not know, has aborted this one. */
function takeStepBack(to: NavigationHistoryEntry): void {
  browser?.traverseTo(to.key).committed?.catch(({ name }: DOMException) => name === 'AbortError' && takeStepBack(to));
}

/**
 * Adds a layer. A step back calls `close`, which may leave it open. Call the returned function once the layer has
 * closed, in whatever way.
 */
export function addLayer(close: Close): () => void {
  if (browser) guardFirstPage();
  else addUpperPlace();
  const layer = () => close();
  layers.push(layer);
  return () => {
    if (layers.includes(layer)) layers.splice(layers.indexOf(layer), 1);
  };
}

/**
 * Makes a step back call `close` while `isOpen` is true. Dialogs do this themselves. Call the returned function to let
 * the next step back pass.
 */
export function closeOnBack(isOpen: () => boolean, close: Close): () => void {
  let remove: (() => void) | undefined;
  effect((onCleanup) => {
    if (isOpen()) onCleanup((remove = untracked(() => addLayer(close))));
  });
  return () => remove?.();
}

/**
 * Gives the page on which the application was opened a second history entry. Without it, a step back would leave the
 * application unnoticed. If no layer is open, the extra entry is skipped.
 */
function guardFirstPage(): void {
  const here = browser?.currentEntry;
  if (!here || browser?.entries()[here.index - 1]?.sameDocument) return;
  history.replaceState({ ...history.state, isGuard: true }, '');
  history.pushState({ ...history.state, isGuard: false }, '');
}

/*
 * Safari before 26.2 has no Navigation API, and can't tell where a step began. There, every page below a dialog gets a
 * second history entry above its own. A step back leads from the upper entry to the lower one, is recognised by that,
 * and is reverted by a step forward. Safari's back button skips entries that were added without a recent tap, so the
 * upper entry is kept rather than added again.
 */

/** The state of the upper entry, which identifies it until the member or the page has moved on. */
let upperPlace: unknown;
/**
 * The layer to close once the upper entry is reached again. If it closed earlier and opened another page, it would
 * abort the step forward.
 */
let closing: Close | undefined;

function addUpperPlace(): void {
  if (history.state === upperPlace) return;
  history.replaceState({ ...history.state, isLower: true }, '');
  history.pushState({ ...history.state, isLower: false }, '');
  upperPlace = history.state;
}

function stepDown(step: PopStateEvent): void {
  if (history.state?.isLower) {
    step.stopImmediatePropagation();
    closing = layers.at(-1);
    if (closing) return history.forward();
    // No layer is open: clear the marker, so that a member who returns finds an ordinary page, and go back.
    history.replaceState({ ...history.state, isLower: false }, '');
    history.back();
  } else if (closing && layers.includes(closing)) {
    step.stopImmediatePropagation();
    upperPlace = history.state;
    const close = closing;
    closing = undefined;
    close();
  }
}
