import { _IdGenerator } from '@angular/cdk/a11y';
import { Component, inject, input, output } from '@angular/core';
import type { ClassList } from '../field/field.directive';

/** A tick box in a pill. It shows `checkboxChecked` and nothing else: the host binds each change back. */
@Component({
  selector: 'lib-label-checkbox',
  host: { '[class]': 'baseClasses()' },
  template: `
    <label
      class="btn btn-default check"
      [for]="id"
      [class.is-small]="size() === 'small'"
      [class.is-on]="checkboxChecked() && mode() !== 'normal'"
    >
      <!-- Not disabled while loading, which would drop the focus. -->
      <input
        #box
        type="checkbox"
        [id]="id"
        [class.visually-hidden]="loading()"
        [checked]="checkboxChecked()"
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
export class LabelCheckboxComponent {
  readonly checkboxChecked = input<boolean | null | undefined>(false);
  readonly label = input('');
  readonly disabled = input(false);
  readonly loading = input(false);
  readonly size = input<'small'>();
  /** "normal": the pill stays grey when it is ticked. */
  readonly mode = input<'normal'>();
  readonly baseClasses = input<ClassList>('');
  readonly checkboxCheckedChange = output<boolean>();

  protected readonly id = inject(_IdGenerator).getId('styled-checkbox-');

  protected onToggle(box: HTMLInputElement): void {
    const wanted = box.checked;
    box.checked = !!this.checkboxChecked();
    if (!this.loading()) this.checkboxCheckedChange.emit(wanted);
  }
}
