import { Component, ElementRef, inject, input } from '@angular/core';

/** `<button class="btn btn-primary" [libBusy]="saving.pending()">`: ignores presses while busy, but keeps the focus. */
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
