import { computed, Directive, inject, input } from '@angular/core';
import { FieldFrame } from './field-frame';

/** What ties a widget to its label and error line. Inside `<lib-field>` it needs none of these inputs. */
@Directive()
export abstract class FieldDirective {
  /** For a `<label for>`. */
  readonly inputId = input<string>();
  readonly ariaLabel = input<string>();
  /** The id of a hint or an error line. */
  readonly describedBy = input<string>();
  readonly isValid = input(true);

  private readonly frame = inject(FieldFrame, { optional: true });

  readonly labelId = computed(() => (this.ariaLabel() ? null : this.frame?.labelledBy()));
  readonly descriptionIds = computed(() => this.describedBy() ?? this.frame?.describedBy());
  readonly looksWrong = computed(() => !this.isValid() || !!this.frame?.showsError());
}

/** Anything that `[class]` takes. */
export type ClassList = string | string[] | Record<string, boolean>;
