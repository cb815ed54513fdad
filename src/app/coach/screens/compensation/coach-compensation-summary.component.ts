import { Component, computed, effect, inject, input, linkedSignal, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { map } from 'rxjs';
import { DialogService } from '#core/dialogs/dialog.service';
import { IconComponent } from '#core/icons/icon.component';
import type { Id } from '#core/ids';
import { addMonths, type Day, readDay, today } from '#core/time/days';
import { formatDate } from '#core/time/format-date';
import { TickedDirective } from '#library/choice/ticked.directive';
import { DropdownMenuComponent } from '#library/dropdown/dropdown-menu.component';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { CustomTooltipDirective } from '#library/tooltip/custom-tooltip.directive';
import { CompensationTiers, NEW_STRUCTURE_SINCE, PROCESSING_FEES_SINCE, TIERS } from '../../compensation-terms';
import type { CoachAdjustedPay } from '../../compensation.records';
import { AdjustmentDialogComponent } from './adjustment-dialog.component';
import { AdjustmentTableComponent } from './adjustment-table.component';
import { MoneyPipe } from './amounts';
import { CoachCompensationDetailsComponent } from './coach-compensation-details.component';
import { CoachTableComponent } from './coach-table.component';
import { MonthlyReport } from './monthly-report';
import { PayLineComponent } from './pay-line.component';

const MONTHS_BACK = 5;

const monthOf = (day: Day) => day.slice(0, 7);

/** One coach's pay, month by month. */
@Component({
  selector: 'lib-coach-compensation-summary',
  imports: [
    AdjustmentTableComponent,
    CoachCompensationDetailsComponent,
    CoachTableComponent,
    CustomTooltipDirective,
    DropdownMenuComponent,
    IconComponent,
    LoadErrorComponent,
    MoneyPipe,
    PayLineComponent,
    TickedDirective,
  ],
  providers: [MonthlyReport],
  templateUrl: './coach-compensation-summary.component.html',
  styleUrl: './coach-compensation-summary.component.css',
  host: { class: 'card', lang: 'en' },
})
export class CoachCompensationSummaryComponent {
  protected readonly report = inject(MonthlyReport);
  private readonly dialogs = inject(DialogService);

  readonly coachId = input.required<Id>();
  readonly isAdmin = input(false);
  /** Any day of the month that is shown first. */
  readonly compensationMonth = input<Date | Day>();

  private readonly date = linkedSignal(() => readDay(this.compensationMonth()) ?? today());
  private readonly useNewCompensationStructure = toSignal(
    inject(ActivatedRoute).queryParamMap.pipe(map((query) => query.get('useNewCompensationStructure') === 'true')),
    { requireSync: true },
  );

  protected readonly monthName = computed(() => formatDate(this.date(), 'MMM YYYY'));
  protected readonly hasPrevious = computed(() => monthOf(this.date()) > monthOf(addMonths(today(), -MONTHS_BACK)));
  protected readonly hasNext = computed(() => monthOf(this.date()) !== monthOf(today()));
  protected readonly isLegacy = computed(
    () => this.date() < NEW_STRUCTURE_SINCE && !this.useNewCompensationStructure(),
  );
  protected readonly includeProcessingFeeChanges = computed(() => this.date() >= PROCESSING_FEES_SINCE);

  protected readonly tiers = TIERS.map((value) => ({ value, text: CompensationTiers[value] }));
  protected readonly isCompensationTierOverridden = linkedSignal({
    source: this.report.override,
    computation: (override) => !!override.overriddenCompensationTier,
  });

  constructor() {
    effect(() => {
      const choice = {
        coachId: this.coachId(),
        date: this.date(),
        useNewCompensationStructure: this.useNewCompensationStructure(),
      };
      untracked(() => this.report.show(choice));
    });
  }

  protected move(months: number): void {
    this.date.update((date) => addMonths(date, months));
  }

  protected toggleTier(): void {
    if (this.isCompensationTierOverridden()) this.report.changeOverride({ overriddenCompensationTier: null });
    else this.isCompensationTierOverridden.set(true);
  }

  protected openAdjustment(entry?: CoachAdjustedPay): void {
    const summary = this.report.summary();
    const dialog = this.dialogs.open(AdjustmentDialogComponent, {
      inputs: {
        entry,
        others: (summary?.adjustedPay ?? []).filter((each) => each !== entry),
        isAdmin: this.isAdmin(),
        currencyCode: summary?.currencyCode,
      },
      panelClass: 'edit-pay-wrap',
    });
    dialog.instance.save.subscribe((edited) => {
      dialog.update({ isUpdating: true });
      this.report.saveAdjustment(edited, entry, () => dialog.hide());
    });
  }
}
