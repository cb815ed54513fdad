import { Component, computed, inject, input } from '@angular/core';
import { LocalstorageService } from '#core/session/localstorage.service';

/** Like `dismissable`, but its storage key lacks the product's prefix, so the two never share a flag. */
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
