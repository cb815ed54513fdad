import type { Signal } from '@angular/core';

/** What `<lib-field>` tells the widget inside it. */
export abstract class FieldFrame {
  abstract readonly labelledBy: Signal<string | null>;
  abstract readonly describedBy: Signal<string | null>;
  abstract readonly showsError: Signal<boolean>;
}
