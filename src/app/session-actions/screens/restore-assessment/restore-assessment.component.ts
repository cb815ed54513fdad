import { Component, DestroyRef, inject, input, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { finalize, switchMap } from 'rxjs';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { ActionRunner } from '#schedule/actions/action-runner';
import type { ScheduleScope } from '#schedule/schedule-request.records';
import type { ScheduledSession } from '#schedule/schedule.records';
import { WeeklyService } from '#schedule/weekly.service';

/** Brings back the session whose place an assessment took. */
@Component({
  selector: 'app-restore-assessment',
  imports: [DialogHeadComponent, TranslatePipe],
  template: `
    <lib-dialog-head (close)="close()">
      <h2>{{ 'restoreAssessment.title' | translate }}</h2>
    </lib-dialog-head>
    <p>{{ 'restoreAssessment.message' | translate }}</p>
    <button
      type="button"
      class="btn btn-primary btn-block"
      [attr.aria-disabled]="disableButton()"
      (click)="restore(restoreType())"
    >
      @if (disableButton()) {
        <span class="spinner"></span>
      }
      {{ 'action.confirm' | translate }}
    </button>
  `,
  styles: `
    /* It only names the sheet, for screen readers. */
    h2 {
      opacity: 0;
    }
    p {
      margin-bottom: var(--s5);
      text-align: center;
    }
  `,
})
export class RestoreAssessmentComponent {
  readonly session = input.required<ScheduledSession>();
  readonly restoreType = input<ScheduleScope>('session');
  readonly closeComponent = output<true>();
  readonly successRequest = output<true>();

  private readonly weeklySummaryService = inject(WeeklyService);
  private readonly runner = inject(ActionRunner);
  private readonly lifetime = inject(DestroyRef);

  readonly disableButton = signal(false);

  protected restore(restoreType: ScheduleScope): void {
    if (this.disableButton()) return;
    this.disableButton.set(true);
    const { date, sessionId } = this.session();
    const request = () => this.weeklySummaryService.restore(date, sessionId, restoreType);
    // The service is asked twice in a row for a revert.
    request()
      .pipe(
        switchMap(request),
        finalize(() => this.disableButton.set(false)),
        takeUntilDestroyed(this.lifetime),
      )
      .subscribe({
        next: () => {
          this.closeComponent.emit(true);
          this.successRequest.emit(true);
        },
        error: (failure) => this.runner.showFailure(failure),
      });
  }

  /** Not while the request runs: the page would never learn of the change. */
  protected close(): void {
    if (!this.disableButton()) this.closeComponent.emit(true);
  }
}
