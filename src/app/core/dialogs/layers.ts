import { effect, untracked } from '@angular/core';
import { phoneShell } from '../outside/phone-shell';
import { isLoadingAnew } from '../platform/packaged-page';

type Close = () => unknown;

/** What lies over the page, the uppermost last: dialogs, sheets, panels, open lists. */
const layers: Close[] = [];
const browser = 'navigation' in window ? window.navigation : undefined;
/** Where the latest step in the history began. */
let origin: NavigationHistoryEntry | undefined;
/** The step that is being taken back, and what it closes. */
let returning: { to: NavigationHistoryEntry; layer: Close } | undefined;

/**
 * A step in the browser's history, as with a phone's back button, closes the uppermost layer and leads nowhere. A page
 * cannot forbid every such step, so it is taken back before the router hears of it: call this before there is one.
 */
export function watchHistory(): void {
  browser?.addEventListener('currententrychange', ({ from, navigationType }) => {
    origin = navigationType === 'traverse' ? from : undefined;
    // A page that has opened meanwhile has taken the place of the one to return to.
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
      // Whoever stays or returns here finds an ordinary page.
      history.replaceState({ ...history.state, isGuard: false }, '', passesBy ? origin.url : null);
      if (!passesBy) return;
      step.stopImmediatePropagation();
      if (phoneShell.isPresent && !browser?.canGoBack) phoneShell.exit();
      else history.back();
    }
  });
}

/** Again where another step, which the page may not have heard of, has cut this one short. */
function takeStepBack(to: NavigationHistoryEntry): void {
  browser?.traverseTo(to.key).committed?.catch(({ name }: DOMException) => name === 'AbortError' && takeStepBack(to));
}

/** `close` may leave it open. Returns what to call once it is closed, in whichever way. */
export function addLayer(close: Close): () => void {
  if (browser) guardFirstPage();
  else addUpperPlace();
  const layer = () => close();
  layers.push(layer);
  return () => {
    if (layers.includes(layer)) layers.splice(layers.indexOf(layer), 1);
  };
}

/** For what a component draws over the page by itself. What is returned lets the next step back pass in any case. */
export function closeOnBack(isOpen: () => boolean, close: Close): () => void {
  let remove: (() => void) | undefined;
  effect((onCleanup) => {
    if (isOpen()) onCleanup((remove = untracked(() => addLayer(close))));
  });
  return () => remove?.();
}

/**
 * From the page on which the application was opened, a step back would leave it, unheard. So that page gets a second
 * place in the history, which is passed over when nothing lies over the page.
 */
function guardFirstPage(): void {
  const here = browser?.currentEntry;
  if (!here || browser?.entries()[here.index - 1]?.sameDocument) return;
  history.replaceState({ ...history.state, isGuard: true }, '');
  history.pushState({ ...history.state, isGuard: false }, '');
}

/*
 * Safari before 26.2 has no Navigation API, and cannot tell where a step began. There every page below a dialog gets a
 * second place above its own: a step back from it leads to the lower one, is known by that, and is taken forward again.
 * Its Back passes over places that were made without a recent tap, so the upper one is kept rather than made anew.
 */

/** The state there, by which it is known until the member or the page has moved on. */
let upperPlace: unknown;
/** What to close there. A closing that leads to another page would cut a step short that is still under way. */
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
    // Whoever returns here finds an ordinary page.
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
