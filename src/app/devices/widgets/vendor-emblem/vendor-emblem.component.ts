import { Component, computed, input } from '@angular/core';

/** Two letters in place of a vendor's logo, filled if it is connected. Show the name beside them for screen readers. */
@Component({
  selector: 'app-vendor-emblem',
  template: '{{ letters() }}',
  host: { class: 'emblem', '[class.is-done]': 'isConnected()', 'aria-hidden': 'true' },
})
export class VendorEmblemComponent {
  readonly name = input.required<string>();
  readonly isConnected = input(false);

  /** The initials of the name's first two words, or the first two letters of a single word. */
  protected readonly letters = computed(() => {
    const name = this.name();
    return name.charAt(0) + (/[a-z] ?([A-Z])/.exec(name)?.[1] ?? name.charAt(1)).toLowerCase();
  });
}
