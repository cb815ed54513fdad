import { Component, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { switchMap } from 'rxjs';
import { Saving } from '#core/http/saving';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { BusyButtonComponent } from '#library/field/busy-button.component';
import { ActionRunner, type ShowSaved } from '#schedule/actions/action-runner';
import type { ScheduleScope } from '#schedule/schedule-request.records';
import type { ScheduledSession } from '#schedule/schedule.records';
import { WeeklyService } from '#schedule/weekly.service';

/** Asks whether to revert an assessment to the session that it has replaced. */
@Component({
  selector: 'app-restore-assessment',
  imports: [BusyButtonComponent, DialogHeadComponent, TranslatePipe],
  template: `
    <lib-dialog-head (close)="close()">
      <h2>{{ 'restoreAssessment.title' | translate }}</h2>
    </lib-dialog-head>
    <p>{{ 'restoreAssessment.message' | translate }}</p>
    <button
      type="button"
      class="btn btn-primary btn-block"
      [libBusy]="saving.pending()"
      (click)="restore(restoreType())"
    >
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
  readonly showSaved = input.required<ShowSaved>();
  readonly restoreType = input<ScheduleScope>('session');
  readonly closeComponent = output<true>();
  readonly successRequest = output<true>();

  private readonly weeklySummaryService = inject(WeeklyService);
  private readonly runner = inject(ActionRunner);

  readonly saving = new Saving();

  protected restore(restoreType: ScheduleScope): void {
    const { date, sessionId } = this.session();
    const request = () => this.weeklySummaryService.restore(date, sessionId, restoreType);
    // The service's real back end expects this request twice to revert an assessment. The stand-in ignores the second.
    const revert = () => request().pipe(switchMap(request));
    this.saving.run(() => revert().pipe(switchMap(() => this.showSaved()(sessionId))), {
      done: () => {
        this.closeComponent.emit(true);
        this.successRequest.emit(true);
      },
      failed: (_, cause) => this.runner.showFailure(cause),
    });
  }

  /** Closes the sheet, unless the request is running: a closed sheet couldn't emit `successRequest` any more. */
  protected close(): void {
    if (!this.saving.pending()) this.closeComponent.emit(true);
  }
}
