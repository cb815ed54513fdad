import { inject, Service } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { LocalstorageService } from '../../core/session/localstorage.service';
import type { ActionOptions } from '../../season-planner/actions/action-runner';
import { ScheduleActions } from '../../season-planner/actions/schedule-actions';
import type { DisplayedMetric } from '../../season-planner/metrics.records';
import type { ScheduledSession } from '../../season-planner/schedule.records';
import { DialogLoader } from './dialog-loader';
import { weatherOf } from './weather-panel/weather';

/** The dialogs in which an athlete records how a session and a day went. Both stay open until the save has worked. */
@Service()
export class DetailDialogs {
  private readonly loader = inject(DialogLoader);
  private readonly actions = inject(ScheduleActions);
  private readonly member = inject(LocalstorageService);

  /** True once the completion has been stored or removed. */
  async completeByHand(session: ScheduledSession): Promise<boolean> {
    const code = import('./manual-completion/manual-completion-mobile-modal.component');
    const profile = this.member.athlete();
    const saved = await this.loader.ask(
      code.then((m) => m.ManualCompletionMobileModalComponent),
      {
        inputs: { session, profile, ...weatherOf(session, profile) },
        backdrop: 'static',
        isBusy: (it) => !!it.running(),
      },
      (it) => it.sessionChange,
    );
    return !!saved;
  }

  async enterMetrics(
    metric: DisplayedMetric,
    metrics: DisplayedMetric[],
    date: string,
    options?: ActionOptions,
  ): Promise<void> {
    const code = import('./add-entry-multiple/add-entry-multiple.component').then((m) => m.AddEntryMultipleComponent);
    const dialog = await this.loader.open(code, { inputs: { metric, metrics }, panelClass: 'dialog-lg' });
    if (!dialog) return;

    let isSaving = false;
    dialog.instance.metricsToSave.subscribe(async (entries) => {
      if (isSaving) return;
      isSaving = true;
      const values = Object.fromEntries(entries.map(({ metricId, model }) => [metricId, model]));
      const { ok } = await this.actions.saveMetricValues(values, date, { errorButton: 'dismiss', ...options });
      isSaving = false;
      if (ok) dialog.hide();
    });
    await firstValueFrom(dialog.hidden);
  }
}
