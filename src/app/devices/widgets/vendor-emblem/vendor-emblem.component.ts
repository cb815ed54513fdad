import { Component, computed, input } from '@angular/core';

/**
 * An emblem of two letters in place of a vendor's logo, filled if the vendor is connected. Screen readers skip it, so
 * show the name beside it.
 */
@Component({
  selector: 'app-vendor-emblem',
  template: '{{ letters() }}',
  host: { class: 'emblem', '[class.is-done]': 'isConnected()', 'aria-hidden': 'true' },
})
export class VendorEmblemComponent {
  readonly name = input.required<string>();
  readonly isConnected = input(false);

  /** The initials of the name's first two words, as in "Fg" for FulGaz, or the first two letters of a single word. */
  protected readonly letters = computed(() => {
    const name = this.name();
    return name.charAt(0) + (/[a-z] ?([A-Z])/.exec(name)?.[1] ?? name.charAt(1)).toLowerCase();
  });
}
