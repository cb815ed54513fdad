import { DestroyRef, Directive, ElementRef, inject, signal } from '@angular/core';
import { addLayer } from '#core/dialogs/layers';

const CLOSE_DELAY_MS = 2000;

/** Surrounds a button of the side bar and what opens beside it. That closes by Escape, or when the member turns elsewhere. */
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
  /** It is fixed to the window, since the side bar would cut it off. */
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

  /** What a passing pointer has opened does not hold up a step back; this does. */
  toggle(): void {
    if (this.isOpen()) return this.close();
    this.open();
    this.closed = addLayer(() => this.dismiss());
  }

  /** Forgives a pointer that strays on its way to an entry. */
  closeSoon(): void {
    clearTimeout(this.pendingClose);
    this.pendingClose = setTimeout(() => this.dismiss(), CLOSE_DELAY_MS);
  }

  /** Closes without losing the focus along with the entry that has it. */
  dismiss(): void {
    if (this.isOpen() && this.host.contains(document.activeElement)) this.host.querySelector('button')?.focus();
    this.close();
  }

  protected closeUnlessWithin(target: EventTarget | null): void {
    if (!this.host.contains(target as Node)) this.close();
  }
}
