import { DestroyRef, inject, Service, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { concatMap, finalize, map, type Observable, of, Subscription, tap } from 'rxjs';
import { MessagesService } from '#core/dialogs/messages.service';
import { isTrue } from '#core/flag';
import { failureText, isAnswerLost } from '#core/http/failures';
import { saveEdits } from '#core/http/save-edits';
import type { Id } from '#core/ids';
import { type Day, writeDay } from '#core/time/days';
import { CoachCompensationService } from '../../coach-compensation.service';
import { type AdjustmentType, NO_OVERRIDE, OVERRIDE_FLAGS } from '../../compensation-terms';
import type {
  CoachAdjustedPay,
  CoachCompensationSummary,
  CoachPayRateRequest,
  CompensationOverride,
} from '../../compensation.records';

const RATE_RESET = 'The rate for the selected athletes has been set to default for this month and upcoming months.';

export interface ReportChoice {
  coachId: Id;
  /** Any day of the report's month. */
  date: Day;
  useNewCompensationStructure: boolean;
}

function overrideOf(summary?: CoachCompensationSummary): CompensationOverride {
  const sent = summary?.compensationOverride;
  const flags = Object.fromEntries(OVERRIDE_FLAGS.map((flag) => [flag, isTrue(sent?.[flag])]));
  return { ...NO_OVERRIDE, ...flags, overriddenCompensationTier: sent?.overriddenCompensationTier ?? null };
}

/** Converts a stored adjustment to the form in which it is sent, with the amount as a string. */
const asSent = (entry: CoachAdjustedPay): CoachAdjustedPay => ({
  ...entry,
  adjustedPay: String(entry.adjustedPay),
  adjustedPayNotes: entry.adjustedPayNotes ?? '',
});

/** A coach's pay for the displayed month, with an administrator's changes. It reloads after each change. */
@Service({ autoProvided: false })
export class MonthlyReport {
  private readonly service = inject(CoachCompensationService);
  private readonly messages = inject(MessagesService);
  private readonly destroyRef = inject(DestroyRef);

  readonly summary = signal<CoachCompensationSummary | undefined>(undefined);
  /** The stored overrides or, during a save, those that are being saved. */
  readonly override = signal(overrideOf());
  readonly isCoachReportFrozen = signal(false);
  readonly isFetching = signal(true);
  readonly isUpdating = signal(false);

  private choice!: ReportChoice;
  private requests = new Subscription();

  /** Selects and loads a report. If the month or the coach has changed, the former figures disappear at once. */
  show(choice: ReportChoice): void {
    if (choice.date !== this.choice?.date || choice.coachId !== this.choice.coachId) {
      this.summary.set(undefined);
      this.isCoachReportFrozen.set(false);
    }
    this.choice = choice;
    this.fetch();
  }

  /** Reads the report. Set `isQuiet` to show no message if that fails, for example in an automatic retry. */
  fetch(isQuiet = false): void {
    if (this.destroyRef.destroyed) return;
    const { date } = this.choice;
    this.requests.unsubscribe();
    this.isFetching.set(true);
    const report = this.read()
      .pipe(
        tap((summary) => {
          if (!summary || typeof summary !== 'object') throw new Error('The answer holds no report');
        }),
        finalize(() => this.isFetching.set(false)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe({
        next: (summary) => this.take(summary),
        error: () => {
          this.take(undefined);
          if (isQuiet) return;
          const report = this.messages.defaultErrorModalMessage('Fetch Coach Compensation Summary Failed');
          report?.hideWhen(() => !!this.summary());
        },
      });
    // Find out whether the month is closed to changes. If this fails, the buttons stay enabled, and the back end
    // refuses changes to a closed month.
    const frozen = this.service
      .getCoachReportFrozenStatus(date)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe({ next: (status) => this.isCoachReportFrozen.set(isTrue(status?.frozen)), error: () => undefined });
    this.requests = new Subscription(() => [report, frozen].forEach((request) => request.unsubscribe()));
  }

  /**
   * Saves an adjustment. The back end identifies adjustments by their type, so if the type has changed, the `former`
   * adjustment is deleted afterwards.
   */
  saveAdjustment(entry: CoachAdjustedPay, former: CoachAdjustedPay | undefined, ended: () => void): void {
    const [month, { coachId }] = [this.month(), this.choice];
    const type = former?.adjustmentType;
    const removeFormer = () =>
      type && type !== entry.adjustmentType
        ? this.service.deleteAdjustedPayOrNotes(type, month, coachId).pipe(tap({ error: () => this.fetch() }))
        : of(null);
    const send = (edited: CoachAdjustedPay) => this.service.updateAdjustedPayOrNotes(edited, month, coachId);
    const now = this.read().pipe(map(({ adjustedPay }) => adjustedPay?.find((each) => each.adjustmentType === type)));
    const write = former
      ? saveEdits(now.pipe(map((stored) => asSent(stored ?? former))), asSent(former), entry, send)
      : send(entry);
    const request = write.pipe(concatMap(removeFormer));
    this.change(request.pipe(tap({ next: ended, error: ended })), 'Update Adjusted Pay Notes Failed');
  }

  deleteAdjustment(type: AdjustmentType): void {
    const request = this.service.deleteAdjustedPayOrNotes(type, this.month(), this.choice.coachId);
    this.change(request, 'Delete Adjusted Pay Notes Failed');
  }

  changeRates({ rate, selectedAthletes, setToDefault }: CoachPayRateRequest): void {
    const { coachId, date: compensationDate } = this.choice;
    const changes = selectedAthletes.map((memberId) => ({
      coachId: Number(coachId),
      memberId,
      compensationDate,
      rate,
    }));
    if (!setToDefault) return this.change(this.service.adjustCoachPayRate(changes), 'Adjust Coach Pay Rate Failed.');
    const tellSuccess = () => this.messages.defaultSuccessModalMessage(RATE_RESET);
    this.change(this.service.setDefaultCoachPayRate(changes).pipe(tap(tellSuccess)), 'Delete Coach Pay Rate Failed.');
  }

  changeOverride(changes: Partial<CompensationOverride>): void {
    const { coachId, date } = this.choice;
    this.override.update((override) => ({ ...override, ...changes }));
    const request = saveEdits(
      this.read().pipe(map(overrideOf)),
      overrideOf(this.summary()),
      this.override(),
      (override) => this.service.compensationOverride(coachId, date, override),
    );
    this.change(request, 'Compensation Override Failed.');
  }

  private read(): Observable<CoachCompensationSummary> {
    const { coachId, useNewCompensationStructure } = this.choice;
    return this.service.getCoachCompensationSummary(coachId, this.month(), useNewCompensationStructure);
  }

  private month(): string {
    return writeDay(this.choice.date, 'DDMMYYYY');
  }

  private take(summary: CoachCompensationSummary | undefined): void {
    this.summary.set(summary);
    this.override.set(overrideOf(summary));
    this.isUpdating.set(false);
  }

  private change(request: Observable<unknown>, usualText: string): void {
    this.isUpdating.set(true);
    request.subscribe({
      next: () => this.fetch(),
      error: (failure) => {
        this.take(this.summary());
        this.messages.defaultErrorModalMessage(failureText(failure, usualText));
        if (isAnswerLost(failure)) this.fetch(true);
      },
    });
  }
}
