import { Component, inject, input, signal } from '@angular/core';
import { IconComponent } from '#core/icons/icon.component';
import { TickedDirective } from '#library/choice/ticked.directive';
import type { OverrideFlag } from '../../compensation-terms';
import { MonthlyReport } from './monthly-report';

/** One line of a coach's pay, with its amount. A press on the label shows or hides the projected content. */
@Component({
  selector: 'app-pay-line',
  imports: [IconComponent, TickedDirective],
  template: `
    <div class="row">
      @if (isAdmin() && flag(); as flag) {
        <label class="check">
          <input
            #box
            type="checkbox"
            [attr.aria-label]="'Override ' + label() + ' to zero'"
            [libTicked]="report.override()[flag]"
            [disabled]="report.isUpdating()"
            (change)="setToZero(flag, box.checked)"
          />
        </label>
      }
      @if (hasDetails()) {
        <button type="button" class="btn btn-link" [attr.aria-expanded]="isOpen()" (click)="isOpen.set(!isOpen())">
          {{ label() }}<svg class="icon-sm" [appIcon]="isOpen() ? 'chevron-up' : 'chevron-down'" />
        </button>
      } @else {
        <span>{{ label() }}</span>
      }
      <ng-content select="[besideLabel]" />
      <b class="push">{{ amount() }}</b>
    </div>
    <div class="details" [hidden]="!isOpen()"><ng-content /></div>
  `,
  styles: `
    :host {
      display: block;
      border-bottom: 1px solid var(--line);
    }
    .row {
      min-height: 56px;
    }
    .btn-link {
      font: inherit;
    }
    .details {
      padding-bottom: var(--s4);
    }
  `,
  host: { role: 'group', '[attr.aria-label]': 'label()' },
})
export class PayLineComponent {
  protected readonly report = inject(MonthlyReport);

  readonly label = input.required<string>();
  readonly amount = input.required<string>();
  readonly hasDetails = input(true);
  readonly isAdmin = input(false);
  /** The flag that sets this line to zero. Undefined if the line can't be overridden. */
  readonly flag = input<OverrideFlag>();

  protected readonly isOpen = signal(false);

  protected setToZero(flag: OverrideFlag, isZero: boolean): void {
    this.report.changeOverride({ [flag]: isZero });
  }
}
