import { Component, ElementRef, inject, input } from '@angular/core';

/**
 * A button that shows a spinner and ignores presses while it is busy, but keeps the focus:
 * `<button class="btn btn-primary" [libBusy]="saving.pending()">`.
 */
@Component({
  selector: 'button[libBusy]',
  template: `
    <ng-content />
    @if (libBusy()) {
      <span class="spinner"></span>
    }
  `,
  styles: `
    :host([aria-busy]) {
      cursor: progress;
    }
    .spinner {
      flex: none;
    }
    :host(.btn-icon[aria-busy]) ::ng-deep .icon {
      display: none;
    }
  `,
  host: { '[attr.aria-busy]': 'libBusy() || null', '[attr.aria-disabled]': 'libBusy() || null' },
})
export class BusyButtonComponent {
  readonly libBusy = input.required<boolean>();

  constructor() {
    const swallow = (press: Event) => {
      if (!this.libBusy()) return;
      press.preventDefault();
      press.stopImmediatePropagation();
    };
    inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.addEventListener('click', swallow, { capture: true });
  }
}
