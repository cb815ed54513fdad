import type { Signal } from '@angular/core';

/** The label, the description and the error state that `<lib-field>` provides to the widget inside it. */
export abstract class FieldFrame {
  abstract readonly labelledBy: Signal<string | null>;
  abstract readonly describedBy: Signal<string | null>;
  abstract readonly showsError: Signal<boolean>;
}
