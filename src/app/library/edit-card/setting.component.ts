import { Component, contentChild, inject, input } from '@angular/core';
import { FieldComponent } from '../field/field.component';
import { EditCardComponent } from './edit-card.component';

/** A row of an edit card: its name, then its value or, during an edit, the fields that it holds. */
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
  /** Without it, the row is named as its field is. */
  readonly label = input<string>();
  /** Left out on phones. */
  readonly hint = input<string>();
  readonly value = input<string | number | null>();

  protected readonly card = inject(EditCardComponent);
  protected readonly field = contentChild(FieldComponent);
}
