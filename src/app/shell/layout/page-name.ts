import { afterNextRender, computed, effect, inject, Injector, Service } from '@angular/core';
import { NavigationEnd, NavigationStart, Router } from '@angular/router';
import { TranslationService } from '#core/language/translation.service';
import { pathOf } from '#core/path-of';
import { NavigationService } from '../navigation/navigation.service';
import { RouteTitle } from './route-title';

/**
 * Shows the name of the open page, and of the athlete that a coach acts as, in the window's title and as the name of
 * `<main>`. If a member who uses the keyboard opens another page, `<main>` gets the focus, so that a screen reader says
 * its name.
 */
@Service()
export class PageName {
  private readonly title = inject(RouteTitle);
  private readonly navigation = inject(NavigationService);
  private readonly translate = inject(TranslationService);
  private readonly router = inject(Router);
  private readonly injector = inject(Injector);

  readonly text = computed(() =>
    [this.translate.instant(this.title.key()), this.navigation.athleteName()].filter(Boolean).join(' – '),
  );

  constructor() {
    effect(() => (document.title = [this.text(), 'Korvid'].filter(Boolean).join(' – ')));

    let path = '';
    let keyboardFocus: Element | undefined;
    this.router.events.subscribe((event) => {
      if (event instanceof NavigationStart) {
        // `:focus-visible` finds a pressed link only if the member uses the keyboard. During a redirect, the link may
        // be gone already, so keep the element that was found before.
        keyboardFocus = document.querySelector(':focus-visible') ?? keyboardFocus;
      } else if (event instanceof NavigationEnd) {
        const [former, formerPath] = [keyboardFocus, path];
        keyboardFocus = undefined;
        path = pathOf(event.urlAfterRedirects);
        if (former && path !== formerPath) afterNextRender(() => moveFocusToPage(former), { injector: this.injector });
      }
    });
  }
}

/** Focuses the page, unless a dialog is open or the page has already focused one of its elements. */
function moveFocusToPage(former: Element): void {
  const main = document.querySelector('main');
  const focused = document.activeElement;
  if (focused?.closest('[role=dialog]') || (focused !== former && main?.contains(focused))) return;
  main?.focus({ preventScroll: true });
}
