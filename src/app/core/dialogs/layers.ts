import { effect, untracked } from '@angular/core';
import { phoneShell } from '../outside/phone-shell';
import { isLoadingAnew } from '../platform/packaged-page';

type Close = () => unknown;

interface Layer {
  close: Close;
  holdsEntries: () => boolean;
}

/** The dialogs, panels and open lists on top of the page. The last one is the uppermost. */
const layers: Layer[] = [];
const browser = 'navigation' in window ? window.navigation : undefined;
/** The history entry that was left by the latest step back or forward. */
let origin: NavigationHistoryEntry | undefined;
/**
 * Set while a step back is being reverted: the history entry to return to, and the layer to close once it is reached.
 */
let returning: { to: NavigationHistoryEntry; layer: Layer } | undefined;

/**
 * Makes a step in the browser's history, such as a phone's back button, close the uppermost layer instead of leading to
 * another page. A page can't prevent every such step, so the step is reverted before the router notices it: call this
 * before the router starts.
 */
export function watchHistory(): void {
  browser?.addEventListener('currententrychange', ({ from, navigationType }) => {
    origin = navigationType === 'traverse' ? from : undefined;
    // A new page has opened meanwhile, so there is no step to revert any more.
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
      if (layers.includes(layer)) layer.close();
    } else if (history.state?.isGuard) {
      const passesBy = origin.index === here.index + 1;
      // Clear the marker `isGuard`, so that this is an ordinary page for a member who stays or returns.
      history.replaceState({ ...history.state, isGuard: false }, '', passesBy ? origin.url : null);
      if (!passesBy) return;
      step.stopImmediatePropagation();
      if (phoneShell.isPresent && !browser?.canGoBack) phoneShell.exit();
      else history.back();
    }
  });
}

/** Returns to the history entry that a step back has left. Tries again if another step has interrupted the return. */
function takeStepBack(to: NavigationHistoryEntry): void {
  browser?.traverseTo(to.key).committed?.catch(({ name }: DOMException) => name === 'AbortError' && takeStepBack(to));
}

/**
 * Registers a layer, such as a dialog that has opened. A step back then calls `close`, which may decide to keep the
 * layer open. `holdsEntries` returns whether `close` would first ask to discard what was entered. Call the returned
 * function once the layer has closed, whatever closed it.
 */
export function addLayer(close: Close, holdsEntries = () => false): () => void {
  if (browser) guardFirstPage();
  else addUpperPlace();
  const layer = { close, holdsEntries };
  layers.push(layer);
  return () => {
    if (layers.includes(layer)) layers.splice(layers.indexOf(layer), 1);
  };
}

/** Whether a reload of the page would lose entries that a step back doesn't discard without a question. */
export const wouldLoseEntries = (): boolean => layers.some(({ holdsEntries }) => holdsEntries());

/**
 * Makes a step back call `close` while `isOpen` is true, instead of leaving the page. Dialogs do this themselves. For
 * `holdsEntries`, see `addLayer`. Call the returned function to let the next step back leave the page after all.
 */
export function closeOnBack(isOpen: () => boolean, close: Close, holdsEntries?: () => boolean): () => void {
  let remove: (() => void) | undefined;
  effect((onCleanup) => {
    if (isOpen()) onCleanup((remove = untracked(() => addLayer(close, holdsEntries))));
  });
  return () => remove?.();
}

/**
 * Gives the page on which the application was opened a second history entry. Otherwise, a step back would leave the
 * application before it could close a layer. If no layer is open, a step back skips the extra entry.
 */
function guardFirstPage(): void {
  const here = browser?.currentEntry;
  if (!here || browser?.entries()[here.index - 1]?.sameDocument) return;
  history.replaceState({ ...history.state, isGuard: true }, '');
  history.pushState({ ...history.state, isGuard: false }, '');
}

/*
 * Safari before 26.2 has no Navigation API, so the page can't tell where a step in the history began. There, every page
 * on which a layer opens gets a second history entry above its own. A step back leads from the upper entry to the lower
 * one. Arriving there shows that it was a step back, which is then reverted by a step forward. Safari's back button
 * skips entries that were added without a recent tap, so the upper entry is kept for the next layer instead of being
 * added again.
 */

/** The `history.state` of the upper entry. As long as it is the current state, the page needs no other upper entry. */
let upperPlace: unknown;
/**
 * The layer to close once the step forward has reached the upper entry. Closing it earlier could open another page,
 * which would abort that step.
 */
let closing: Layer | undefined;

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
    const { close } = closing;
    closing = undefined;
    close();
  }
}
