import { Component, computed, input } from '@angular/core';

/** Two letters in place of a vendor's logo, filled while it is connected. The name belongs beside it. */
@Component({
  selector: 'app-vendor-emblem',
  template: '{{ letters() }}',
  host: { class: 'emblem', '[class.is-done]': 'isConnected()', 'aria-hidden': 'true' },
})
export class VendorEmblemComponent {
  readonly name = input.required<string>();
  readonly isConnected = input(false);

  /** The first letter, and that of the second word where there is one. */
  protected readonly letters = computed(() => {
    const name = this.name();
    return name.charAt(0) + (/[a-z] ?([A-Z])/.exec(name)?.[1] ?? name.charAt(1)).toLowerCase();
  });
}
