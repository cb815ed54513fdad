import { afterEveryRender, DestroyRef, Directive, ElementRef, inject, input } from '@angular/core';

/**
 * Shows a unit directly after the typed text. The field must be the first element in the design kit's `.input`. An
 * invisible copy of the text pushes the unit along, so no width needs to be measured.
 */
@Directive({ selector: 'input[inputSuffix]', host: { '(input)': 'follow()' } })
export class InputSuffixDirective {
  readonly inputSuffix = input<string | undefined>('');
  readonly suffixLeftMargin = input<string | undefined>('0.25rem');
  readonly showSuffixInPlaceholder = input(true);

  private readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  private readonly suffix = Object.assign(document.createElement('span'), { className: 'input-suffix' });

  constructor() {
    // Update the unit after each render too, since a form may change the field's text without an event.
    afterEveryRender({ write: () => this.follow() });
    inject(DestroyRef).onDestroy(() => this.suffix.remove());
  }

  protected follow(): void {
    const { field, suffix } = this;
    const unit = this.inputSuffix();
    if (!unit || !(field.value || this.showSuffixInPlaceholder())) return suffix.remove();

    if (!suffix.parentElement) field.parentElement?.append(suffix);
    if (suffix.textContent !== unit) suffix.textContent = unit;
    suffix.dataset['behind'] = field.value || field.placeholder;
    suffix.style.columnGap = this.suffixLeftMargin() ?? '';
    suffix.classList.toggle('muted', !field.value);
  }
}
