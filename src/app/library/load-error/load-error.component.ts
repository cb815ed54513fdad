import { Component, inject, input, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { Freshness } from '#core/http/freshness';
import { IconComponent } from '#core/icons/icon.component';

/** Stands in place of what could not be read: says so, and offers to try again. */
@Component({
  selector: 'lib-load-error',
  imports: [IconComponent, TranslatePipe],
  template: `
    <svg appIcon="alert-triangle" />
    <p role="alert">{{ message() || ('loadError.message' | translate) }}</p>
    <button type="button" class="btn btn-default" (click)="reading()?.reload(); retry.emit()">
      {{ 'error.tryAgain' | translate }}
    </button>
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
    /* By its element, so that the kit's hover counts. */
    button {
      margin-left: auto;
      background: var(--surface);
    }
  `,
  host: { class: 'notice is-error' },
})
export class LoadErrorComponent {
  /** Already translated; without one, a general text. */
  readonly message = input<string>();
  /** Read again at a press, and by itself as soon as that may work. It must fail quietly: nobody has asked for it then. */
  readonly reading = input<{ reload(): unknown }>();
  /** A press, where something else is to be done. */
  readonly retry = output();
  /** It may work now. */
  readonly byItself = output();

  constructor() {
    inject(Freshness)
      .mayBeOld.pipe(takeUntilDestroyed())
      .subscribe(() => {
        this.reading()?.reload();
        this.byItself.emit();
      });
  }
}
