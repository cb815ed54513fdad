import { Component, computed, inject, input } from '@angular/core';
import { WebStorageService } from '#core/session/web-storage.service';

/** Content that the member can hide on this device until the next sign-out. */
@Component({
  selector: 'dismissable',
  template: '@if (visible()) {<ng-content />}',
  styles: ':host { display: contents; }',
})
export class DismissableComponent {
  private readonly storage = inject(WebStorageService);

  /** Blocks with the same id are hidden and shown together. */
  readonly id = input<string>();

  private readonly key = computed(() => `dismissable-${this.id() || 'default'}-hidden`);
  readonly visible = computed(() => this.storage.get<unknown>(this.key(), false) !== true);

  show(): void {
    this.storage.clear(this.key());
  }

  hide(): void {
    this.storage.set(this.key(), true);
  }
}
