import { computed, Directive, input } from '@angular/core';
import type { FieldDirective } from './field.directive';

/** Marks the focusable element of a widget, and gives it the widget's accessible name and state. */
@Directive({
  selector: '[libFieldControl]',
  host: {
    '[attr.id]': 'libFieldControl().inputId()',
    '[attr.aria-label]': 'name()',
    '[attr.aria-labelledby]': 'libFieldControl().labelId()',
    '[attr.aria-describedby]': 'libFieldControl().descriptionIds()',
    '[attr.aria-invalid]': 'libFieldControl().looksWrong() || null',
    '[attr.aria-required]': 'libFieldControl().required() || null',
    '[class.error]': 'libFieldControl().looksWrong()',
  },
})
export class FieldControlDirective {
  readonly libFieldControl = input.required<FieldDirective>();
  readonly fallbackName = input<string>();

  protected readonly name = computed(() => {
    const widget = this.libFieldControl();
    return widget.ariaLabel() ?? (widget.inputId() || widget.labelId() ? null : this.fallbackName());
  });
}
