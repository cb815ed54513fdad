import { Component, input, linkedSignal, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { RangeSelectionItem, StepReport } from '../assistant-control';

/** The buttons with the answers to a question. The first choice is final. */
@Component({
  selector: 'lib-range-selection',
  imports: [TranslatePipe],
  template: `
    <div class="answers range-selection-container" [class]="'grid-template-columns-' + numberOfColumns()">
      @for (item of ranges(); track item.value) {
        <button
          type="button"
          class="pill is-large"
          [class.selected]="item.value === chosen()?.value"
          [attr.aria-current]="item.value === chosen()?.value || null"
          [disabled]="!!chosen()"
          (click)="onSelection(item)"
        >
          {{ item.translationKey | translate }}
        </button>
      }
    </div>
  `,
  styles: ':host { display: block; }',
})
export class RangeSelectionComponent {
  readonly ranges = input<readonly RangeSelectionItem[]>([]);
  readonly uniqueName = input<string>();
  readonly numberOfColumns = input(1);
  readonly selectedValue = input<RangeSelectionItem | null>();
  readonly valueSelected = output<StepReport>();

  protected readonly chosen = linkedSignal(this.selectedValue);

  protected onSelection(item: RangeSelectionItem): void {
    if (this.chosen()) return;
    this.chosen.set(item);
    this.valueSelected.emit({ uniqueName: this.uniqueName(), selectedValue: item });
  }
}
