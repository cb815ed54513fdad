import { DestroyRef, Directive, ElementRef, inject, signal } from '@angular/core';
import { addLayer } from '#core/dialogs/layers';

const CLOSE_DELAY_MS = 2000;

/** A sidebar button with the menu that opens beside it. Escape, or a click or focus outside, closes the menu. */
@Directive({
  selector: '[appFlyout]',
  exportAs: 'flyout',
  host: {
    '[style.--flyout-top.px]': 'top()',
    '(document:pointerdown)': 'closeUnlessWithin($event.target)',
    '(document:focusin)': 'closeUnlessWithin($event.target)',
    '(document:keydown.escape)': 'dismiss()',
  },
})
export class FlyoutDirective {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private pendingClose?: ReturnType<typeof setTimeout>;
  private closed?: () => void;

  readonly isOpen = signal(false);
  /**
   * The menu's distance from the top of the window. The menu is positioned relative to the window, since the sidebar
   * would cut it off.
   */
  protected readonly top = signal(0);

  constructor() {
    inject(DestroyRef).onDestroy(() => {
      clearTimeout(this.pendingClose);
      this.close();
    });
  }

  open(): void {
    clearTimeout(this.pendingClose);
    this.top.set(this.host.getBoundingClientRect().top);
    this.isOpen.set(true);
  }

  close(): void {
    this.closed?.();
    this.isOpen.set(false);
  }

  /**
   * Opens or closes the menu after a click. A step back in the browser closes a menu that was opened here, but not one
   * that opened when the pointer passed over the button.
   */
  toggle(): void {
    if (this.isOpen()) return this.close();
    this.open();
    this.closed = addLayer(() => this.dismiss());
  }

  /** Closes the menu after a delay, in case the pointer has left it only for a moment, on its way to an entry. */
  closeSoon(): void {
    clearTimeout(this.pendingClose);
    this.pendingClose = setTimeout(() => this.dismiss(), CLOSE_DELAY_MS);
  }

  /** Closes the menu. If the focus is inside the menu, it moves to the button. */
  dismiss(): void {
    if (this.isOpen() && this.host.contains(document.activeElement)) this.host.querySelector('button')?.focus();
    this.close();
  }

  protected closeUnlessWithin(target: EventTarget | null): void {
    if (!this.host.contains(target as Node)) this.close();
  }
}
