import { Component, contentChild, inject, input } from '@angular/core';
import { FieldComponent } from '../field/field.component';
import { EditCardComponent } from './edit-card.component';

/** A row of an edit card: its label, then its value or, during an edit, its fields. */
@Component({
  selector: 'lib-setting',
  template: `
    <span>
      {{ label() ?? field()?.label() }}
      <ng-content select="[besideLabel]" />
      @if (hint()) {
        <span class="hint wide-only">{{ hint() }}</span>
      }
    </span>
    @if (card.editing()) {
      <div class="fields"><ng-content /></div>
    } @else {
      <b>{{ value() }}<ng-content select="[asValue]" /></b>
    }
  `,
  styles: `
    .fields {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--s2);
    }
    b {
      overflow-wrap: anywhere;
    }
  `,
  host: { class: 'setting' },
})
export class SettingComponent {
  /** The label of the row. By default, that of the field in the row. */
  readonly label = input<string>();
  /** An explanation that is shown next to the label, except on phones. */
  readonly hint = input<string>();
  readonly value = input<string | number | null>();

  protected readonly card = inject(EditCardComponent);
  protected readonly field = contentChild(FieldComponent);
}
