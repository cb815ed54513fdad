import { Component, inject, input, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { Freshness } from '#core/http/freshness';
import { IconComponent } from '#core/icons/icon.component';

/** Stands in place of what could not be read: says so, and offers to try again. That also happens by itself, as soon as it may work. */
@Component({
  selector: 'lib-load-error',
  imports: [IconComponent, TranslatePipe],
  template: `
    <svg appIcon="alert-triangle" />
    <p role="alert">{{ message() || ('loadError.message' | translate) }}</p>
    <button type="button" class="btn btn-default" (click)="retry.emit()">{{ 'error.tryAgain' | translate }}</button>
  `,
  styles: `
    :host {
      flex-wrap: wrap;
      color: var(--text);
      text-align: left;
    }
    p {
      flex: 1 1 9em;
      overflow-wrap: anywhere;
    }
    .btn {
      margin-left: auto;
    }
    .btn:not(:hover) {
      background: var(--surface);
    }
  `,
  host: { class: 'notice is-error' },
})
export class LoadErrorComponent {
  /** Already translated; without one, a general text. */
  readonly message = input<string>();
  readonly retry = output();

  constructor() {
    inject(Freshness)
      .doubts.pipe(takeUntilDestroyed())
      .subscribe(() => this.retry.emit());
  }
}
