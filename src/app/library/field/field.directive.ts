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
  /** For screen readers; `[formField]` sets it. */
  readonly required = input(false);

  private readonly frame = inject(FieldFrame, { optional: true });

  readonly labelId = computed(() => (this.ariaLabel() ? null : this.frame?.labelledBy()));
  readonly descriptionIds = computed(() => this.describedBy() ?? this.frame?.describedBy());
  readonly looksWrong = computed(() => !this.isValid() || this.holdsNonsense() || !!this.frame?.showsError());

  /** For a widget that turns red by itself, while what is typed cannot be read. */
  protected holdsNonsense(): boolean {
    return false;
  }
}

/** Anything that `[class]` takes. */
export type ClassList = string | string[] | Record<string, boolean>;
