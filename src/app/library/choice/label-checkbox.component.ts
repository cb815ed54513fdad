import { Component, computed, input, output } from '@angular/core';
import { FieldControlDirective } from '../field/field-control.directive';
import type { ClassList } from '../field/field.directive';
import { FormAdapterDirective } from '../field/form-adapter.directive';

/**
 * A checkbox in a pill. A click only emits the new value: the tick changes once the parent component passes that value
 * back in.
 */
@Component({
  selector: 'lib-label-checkbox',
  imports: [FieldControlDirective],
  host: { '[class]': 'baseClasses()' },
  template: `
    <label
      class="btn btn-default check"
      [class.is-small]="size() === 'small'"
      [class.is-on]="isTicked() && mode() !== 'normal'"
    >
      <!-- Not disabled while loading, which would drop the focus. -->
      <input
        #box
        type="checkbox"
        [libFieldControl]="this"
        [class.visually-hidden]="loading()"
        [checked]="isTicked()"
        [disabled]="disabled()"
        [attr.aria-disabled]="loading() || null"
        (change)="onToggle(box)"
      />
      @if (loading()) {
        <span class="spinner"></span>
      }
      {{ label() }}
    </label>
  `,
  styles: `
    :host {
      display: inline-flex;
    }
    .spinner {
      margin: 2px;
    }
    .is-on {
      background: var(--success-tint);
    }
    label:has(.visually-hidden:focus-visible) {
      outline: 2px solid var(--text);
      outline-offset: 2px;
    }
    @media (pointer: fine) {
      .is-small {
        min-height: 32px;
        padding-inline: var(--s2) var(--s3);
      }
    }
  `,
})
export class LabelCheckboxComponent extends FormAdapterDirective {
  readonly checkboxChecked = input<boolean | null | undefined>(false);
  readonly label = input('');
  readonly loading = input(false);
  readonly size = input<'small'>();
  /** With "normal", the pill stays grey when the box is ticked. By default, it turns green. */
  readonly mode = input<'normal'>();
  readonly baseClasses = input<ClassList>('');
  readonly checkboxCheckedChange = output<boolean>();
  /** The same as `checkboxChecked` and `checkboxCheckedChange`, under the names that `[formField]` uses. */
  readonly checked = input<boolean>();
  readonly checkedChange = output<boolean>();

  protected readonly isTicked = computed(() => this.checked() ?? !!this.checkboxChecked());

  protected onToggle(box: HTMLInputElement): void {
    const wanted = box.checked;
    box.checked = this.isTicked();
    if (this.loading()) return;
    this.checkboxCheckedChange.emit(wanted);
    this.checkedChange.emit(wanted);
  }
}
