import { computed, Directive, inject, input } from '@angular/core';
import { FieldFrame } from './field-frame';

/** Links a widget to its label and its error line. Inside `<lib-field>`, the widget needs none of these inputs. */
@Directive()
export abstract class FieldDirective {
  /** The id that a `<label for>` refers to. */
  readonly inputId = input<string>();
  readonly ariaLabel = input<string>();
  /** The id of the element that contains the field's hint or error. */
  readonly describedBy = input<string>();
  readonly isValid = input(true);
  /** Whether screen readers announce the field as required. `[formField]` sets this input. */
  readonly required = input(false);

  private readonly frame = inject(FieldFrame, { optional: true });

  readonly labelId = computed(() => (this.ariaLabel() ? null : this.frame?.labelledBy()));
  readonly descriptionIds = computed(() => this.describedBy() ?? this.frame?.describedBy());
  readonly looksWrong = computed(() => !this.isValid() || this.holdsNonsense() || !!this.frame?.showsError());

  /**
   * Whether the widget contains text that can't be parsed. The widget then turns red, even before an error is shown.
   */
  protected holdsNonsense(): boolean {
    return false;
  }
}

/** Anything that `[class]` accepts. */
export type ClassList = string | string[] | Record<string, boolean>;
