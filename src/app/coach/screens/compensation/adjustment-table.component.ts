import { Component, input, output } from '@angular/core';
import { IconComponent } from '#core/icons/icon.component';
import { CustomTooltipDirective } from '#library/tooltip/custom-tooltip.directive';
import { CoachAdjustmentTypes } from '../../compensation-terms';
import type { CoachAdjustedPay } from '../../compensation.records';
import { MoneyPipe } from './amounts';

@Component({
  selector: 'app-adjustment-table',
  imports: [CustomTooltipDirective, IconComponent, MoneyPipe],
  template: `
    @let action = isAdmin() ? 'Edit' : 'View';
    <table class="table is-short">
      <thead>
        <tr>
          <th>Adjustment Type</th>
          <th class="text">Adjustment Notes</th>
          <th>Adjustment Pay</th>
          <td></td>
        </tr>
      </thead>
      <tbody>
        @for (entry of entries(); track $index) {
          <tr>
            <td>{{ labels[entry.adjustmentType] }}</td>
            <td class="notes">{{ entry.adjustedPayNotes }}</td>
            <td>{{ entry.adjustedPay | money: currencyCode() }}</td>
            <td>
              <button
                type="button"
                class="btn btn-icon"
                [attr.aria-label]="action"
                [customTooltip]="action"
                [disabled]="isFrozen()"
                (click)="opened.emit(entry)"
              >
                <svg [appIcon]="isAdmin() ? 'pencil' : 'file-text'" />
              </button>
              @if (isAdmin()) {
                <button
                  type="button"
                  class="btn btn-icon"
                  aria-label="Delete"
                  customTooltip="Delete"
                  [disabled]="isFrozen()"
                  (click)="deleted.emit(entry)"
                >
                  <svg appIcon="trash" />
                </button>
              }
            </td>
          </tr>
        }
      </tbody>
    </table>
  `,
  styleUrl: './tables.css',
  host: { class: 'table-wrap', tabindex: '0' },
})
export class AdjustmentTableComponent {
  readonly entries = input.required<CoachAdjustedPay[]>();
  readonly currencyCode = input<string>();
  readonly isAdmin = input(false);
  readonly isFrozen = input(false);
  readonly opened = output<CoachAdjustedPay>();
  readonly deleted = output<CoachAdjustedPay>();

  protected readonly labels = CoachAdjustmentTypes;
}
