import { Component, computed, inject, input } from '@angular/core';
import { LocalstorageService } from '#core/session/localstorage.service';

/**
 * Content that the member can hide on this device. It differs from `dismissable` only in its storage key, which lacks
 * the product's prefix. So hiding one never hides the other, even if both have the same id.
 */
@Component({
  selector: 'dismissable-block',
  template: '@if (visible()) {<ng-content />}',
  styles: ':host { display: contents; }',
})
export class DismissableBlockComponent {
  private readonly storage = inject(LocalstorageService);

  readonly id = input<string>();

  private readonly key = computed(() => `dismissable-${this.id() || 'default'}-hidden` as const);
  readonly visible = computed(() => this.storage.getItem(this.key()) !== 'true');

  show(): void {
    this.storage.setItem(this.key(), 'false');
  }

  hide(): void {
    this.storage.setItem(this.key(), 'true');
  }
}
