import { Component, input, output } from '@angular/core';
import { type FieldTree, FormField } from '@angular/forms/signals';
import { TranslatePipe } from '@ngx-translate/core';
import { DecimalMarkPipe } from '#core/language/decimal-mark.pipe';
import { FieldComponent } from '#library/field/field.component';
import { type DragField, dragField, RIDING_POSITIONS, YAW_ANGLES } from '../../bike-tables';
import type { DragTexts } from './bike-draft';

const BOXES = RIDING_POSITIONS.map((position) => ({
  title: `lib.gearForm.${position}CdA`,
  rows: YAW_ANGLES.map((yaw) => ({ angle: `${yaw}°`, field: dragField(position, yaw) })),
}));

/** The drag areas (CdA) of the two riding positions, by yaw angle. They can be edited if `fields` is set. */
@Component({
  selector: 'app-bike-drag',
  imports: [DecimalMarkPipe, FieldComponent, FormField, TranslatePipe],
  template: `
    @for (box of boxes; track box.title) {
      @let title = box.title | translate;
      <div class="box" role="group" [attr.aria-label]="title">
        <b class="small">{{ title }}</b>
        <dl class="facts">
          @for (row of box.rows; track row.field) {
            <div>
              <dt>{{ row.angle }}</dt>
              <dd>
                @if (fields(); as fields) {
                  <lib-field hideLabel errorsOn="typing" [label]="title + ' ' + row.angle">
                    <input
                      inputmode="decimal"
                      autocomplete="off"
                      [formField]="fields[row.field]"
                      (change)="committed.emit(row.field)"
                    />
                  </lib-field>
                } @else {
                  {{ values()[row.field] | decimalMark }}
                  @if (busy()) {
                    <span class="spinner"></span>
                  }
                }
              </dd>
            </div>
          }
        </dl>
      </div>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(2, minmax(0, 1fr));
      align-items: start;
      gap: var(--s3);
    }
    .box {
      padding: var(--s3) var(--s3) var(--s1);
      border-radius: var(--r2);
      box-shadow: inset 0 0 0 1px var(--line);
    }
    .box > b {
      font-weight: 650;
    }
    .facts > div:has(lib-field) {
      align-items: baseline;
      padding: var(--s1) 0;
      border: 0;
    }
    dd:has(lib-field) {
      width: min(70%, 200px);
    }
    lib-field {
      flex: 1;
      min-width: 0;
      font-weight: 400;
      text-align: left;
    }
  `,
})
export class BikeDragComponent {
  readonly values = input.required<DragTexts>();
  readonly fields = input<FieldTree<DragTexts>>();
  readonly busy = input(false);
  /** Emits a field's name when its edit is finished. */
  readonly committed = output<DragField>();

  protected readonly boxes = BOXES;
}
