import { Component, computed, DestroyRef, effect, inject, input, linkedSignal, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { take } from 'rxjs';
import { type DialogHandle, DialogService } from '#core/dialogs/dialog.service';
import { MessagesService } from '#core/dialogs/messages.service';
import { isTrue } from '#core/flag';
import { formatDate } from '#core/time/format-date';
import { SegmentedControlToggleComponent } from '#library/choice/segmented-control-toggle.component';
import { CoachCompensationService } from '../../coach-compensation.service';
import type { CoachPayRateRequest, CompensationAthleteSummary } from '../../compensation.records';
import { HelpButtonComponent } from '../../help-button.component';
import { MoneyPipe } from './amounts';
import { RateDialogComponent } from './rate-dialog.component';

type Group = CompensationAthleteSummary | null | undefined;

const hasSupplementalSubscription = (group: Group) =>
  !!group?.athleteDetails?.some(({ supplementalSubscriptionLevelId }) => supplementalSubscriptionLevelId != null);

/**
 * Shows which athletes contribute to one line of a coach's pay, by group or one by one. An administrator can change the
 * rates of "Coach Pay", which the parent component saves.
 */
@Component({
  selector: 'lib-coach-compensation-details',
  imports: [HelpButtonComponent, MoneyPipe, SegmentedControlToggleComponent],
  templateUrl: './coach-compensation-details.component.html',
  styleUrl: './tables.css',
  styles: 'lib-segmented-control-toggle { width: 200px; } .row { margin-bottom: var(--s2); }',
})
export class CoachCompensationDetailsComponent {
  private readonly coachCompensationService = inject(CoachCompensationService);
  private readonly dialogs = inject(DialogService);
  private readonly messages = inject(MessagesService);
  private readonly destroyRef = inject(DestroyRef);

  readonly type = input.required<'coachPay' | 'commission'>();
  readonly summary = input<Group>();
  readonly otherSummary = input<Group>();
  readonly korvidBroughtPremiumAthletesSummary = input<Group>();
  readonly runQorBroughtPremiumAthletesSummary = input<Group>();
  readonly isCoachReportFrozen = input(false);
  readonly isAdmin = input(false);
  /** Whether the parent component is saving new rates. Meanwhile, the rate dialog can't send any others. */
  readonly isUpdating = input(false);
  readonly currencyCode = input<string>();
  readonly includeProcessingFeeChanges = input(false);
  readonly adjustCoachPayRate = output<CoachPayRateRequest>();

  protected readonly views = ['Overview', 'Athletes'].map((name) => ({
    value: name.toLowerCase(),
    displayValue: name,
  }));
  protected readonly isTrue = isTrue;
  protected readonly activeButton = signal('overview');
  protected readonly canEditRates = computed(() => this.isAdmin() && this.type() === 'coachPay');

  protected readonly groups = computed(() =>
    [
      { label: this.type() === 'coachPay' ? 'Coach Brought' : 'Premium Subscriptions', group: this.summary() },
      { label: 'Non-Premium Subscriptions', group: this.otherSummary() },
      { label: 'Korvid Brought', group: this.korvidBroughtPremiumAthletesSummary() },
      { label: 'RunQor Brought', group: this.runQorBroughtPremiumAthletesSummary() },
    ]
      .filter(({ group }, index) => group || index === 0)
      .map((row) => ({ ...row, mayVary: hasSupplementalSubscription(row.group) })),
  );

  protected readonly athletes = computed(() =>
    this.groups()
      .flatMap(({ group }) => group?.athleteDetails ?? [])
      .map((athlete) => ({
        ...athlete,
        date: formatDate(athlete.transactionDate, 'MM/DD/YYYY'),
        isPlus: !!athlete.supplementalSubscriptionLevelId && athlete.supplementalSubscriptionLevelId !== '0',
        rateOverridden: isTrue(athlete.rateOverridden),
      })),
  );

  /** The indexes of the selected athletes, in the order of selection. A new report clears them. */
  protected readonly ticked = linkedSignal({ source: this.athletes, computation: (): number[] => [] });
  private rate = '';
  private rateDialog?: DialogHandle<RateDialogComponent>;

  constructor() {
    effect(() => {
      const saving = this.isUpdating();
      this.rateDialog?.update({ saving });
    });
  }

  protected onCoachSelection(row: number, isTicked: boolean): void {
    this.ticked.update((rows) => (isTicked ? [...rows, row] : rows.filter((each) => each !== row)));
  }

  protected showModal(): void {
    const selectedAthletes = this.ticked().map((row) => this.athletes()[row]!.memberId);
    if (!selectedAthletes.length) {
      this.messages.defaultErrorModalMessage('Select an athlete to edit rate.');
      return;
    }

    const dialog = this.dialogs.open(RateDialogComponent, {
      inputs: { rate: this.rate, saving: this.isUpdating() },
      panelClass: 'edit-rate-wrap',
      backdrop: 'static',
      keyboard: false,
    });
    this.rateDialog = dialog;
    dialog.hidden.subscribe(() => (this.rateDialog = undefined));
    dialog.instance.rate.subscribe((typed) => (this.rate = typed));
    dialog.instance.decided.subscribe(({ setToDefault }) => {
      this.adjustCoachPayRate.emit({ rate: this.rate, selectedAthletes, setToDefault });
      this.coachCompensationService.isCoachPayUpdated
        .pipe(take(1), takeUntilDestroyed(this.destroyRef))
        .subscribe(() => {
          dialog.hide();
          this.ticked.set([]);
          this.rate = '';
        });
    });
  }
}
