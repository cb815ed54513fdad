import { Component, inject, input, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { Freshness } from '#core/http/freshness';
import { IconComponent } from '#core/icons/icon.component';

/** A message in place of content that couldn't be read, with a button to try again. */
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
  /** What to say, already translated. By default, a general message. */
  readonly message = input<string>();
  /**
   * The resource that couldn't be read. It is reloaded when the member presses the button, and also automatically, for
   * example when the device is online again. A failed reload must not open a message, since the member may not have
   * asked for it.
   */
  readonly reading = input<{ reload(): unknown }>();
  /** Emits when the button is pressed. For a parent component that passes no `reading`. */
  readonly retry = output();
  /**
   * Emits when it is time to try again automatically, for example when the device is online again. For a parent
   * component that passes no `reading`.
   */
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
