import { afterNextRender, computed, effect, inject, Injector, Service } from '@angular/core';
import { NavigationEnd, NavigationStart, Router } from '@angular/router';
import { TranslationService } from '#core/language/translation.service';
import { pathOf } from '#core/path-of';
import { NavigationService } from '../navigation/navigation.service';
import { RouteTitle } from './route-title';

/**
 * Tells which page is open, and of which athlete when a coach acts as one: in the window's title, and as the name of
 * `<main>`. Whoever uses the keyboard is taken there when another page opens, and so hears it.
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
        // The browser shows the focus to whoever moved it by keyboard. Where a page leads on at once, its link has gone.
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

/** Unless a dialog is open, or the new page has chosen a place of its own. */
function moveFocusToPage(former: Element): void {
  const main = document.querySelector('main');
  const focused = document.activeElement;
  if (focused?.closest('[role=dialog]') || (focused !== former && main?.contains(focused))) return;
  main?.focus({ preventScroll: true });
}
