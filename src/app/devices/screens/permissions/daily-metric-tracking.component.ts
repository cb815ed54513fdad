import { Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { map } from 'rxjs';
import { SETTINGS_PAGES } from '#core/constants/menus';
import type { FailureReport } from '#core/dialogs/dialog.service';
import { MessagesService } from '#core/dialogs/messages.service';
import { isTrue } from '#core/flag';
import { withInnerEdits } from '#core/edits';
import { EditedRecord } from '#core/http/edited-record';
import { serverMessageOf } from '#core/http/failures';
import { Saving } from '#core/http/saving';
import { sameId } from '#core/ids';
import { TranslationService } from '#core/language/translation.service';
import { escapeHtml } from '#core/text';
import { BusyButtonComponent } from '#library/field/busy-button.component';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import type { TrackableMetric } from '#schedule/metrics.records';
import { DailyMetricsService } from '#schedule/daily-metrics.service';
import { garminAllows } from '../../device-permissions';
import { ScreenConnections } from '../../screen-connections';
import { PrivacyPageComponent } from './privacy-page.component';

const SAVED_NOTE_MS = 2000;

const idsOf = (metrics: TrackableMetric[]) => metrics.map(({ metricId }) => metricId);
const isTracked = ({ tracked }: TrackableMetric) => isTrue(tracked);
const isDisplayed = ({ displayed }: TrackableMetric) => isTrue(displayed);

/**
 * The page on which the member chooses the metrics that the day's page offers, and connects Garmin, which measures some
 * of them.
 */
@Component({
  selector: 'app-daily-metric-tracking',
  imports: [BusyButtonComponent, LoadErrorComponent, PrivacyPageComponent, TranslatePipe],
  templateUrl: './daily-metric-tracking.component.html',
  styleUrl: './daily-metric-tracking.component.css',
})
export class DailyMetricTrackingComponent {
  private readonly service = inject(DailyMetricsService);
  private readonly messages = inject(MessagesService);
  private readonly translate = inject(TranslationService);
  private readonly connections = new ScreenConnections({ offersSources: false });

  protected readonly saving = new Saving();
  protected readonly metrics = new EditedRecord({
    read: () =>
      this.service.getConnectedMetrics().pipe(
        map(({ Manual, 'Garmin Health': measured }) => {
          const manual = Manual ?? [];
          const ticks = Object.fromEntries(manual.map((metric) => [metric.metricId, isTracked(metric)]));
          return { manual, measured: measured ?? [], ticks };
        }),
      ),
    save: ({ manual, measured, ticks }) =>
      this.service.saveMetrics({
        trackList: idsOf(manual.filter(({ metricId }) => ticks[metricId])),
        displayList: idsOf([...manual, ...measured].filter(isDisplayed)),
      }),
    merge: withInnerEdits,
    failed: (cause) => this.showError(serverMessageOf(cause) ?? this.translate.instant('error.somethingWrong')),
  });

  protected readonly rows = computed(() => {
    const { manual = [], measured = [], ticks = {} } = this.metrics.draft() ?? {};
    const ofGarmin = measured.filter(isTracked);
    return manual.map((metric) => ({
      ...metric,
      isSelected: !!ticks[metric.metricId],
      isGarminMetric: ofGarmin.some(({ metricId }) => sameId(metricId, metric.metricId)),
    }));
  });
  /**
   * Whether the first reading of the connections has ended. The list waits for this: otherwise, the offer to connect
   * Garmin could appear and vanish again.
   */
  protected readonly knowsGarmin = this.connections.isAnswered;
  protected readonly offersGarmin = computed(() => {
    const { garmin } = this.connections.devices();
    return !garmin || !garminAllows([garmin], 'HEALTH_EXPORT');
  });

  constructor() {
    this.connections.changed.pipe(takeUntilDestroyed()).subscribe(() => this.metrics.reload());
  }

  protected addGarminHealthStart(): void {
    this.connections.connect('garmin', 'garminHealthAdd', SETTINGS_PAGES.dailyMetrics, true);
  }

  protected tick(isOn: boolean, ...metrics: TrackableMetric[]): void {
    const ticks = Object.fromEntries(idsOf(metrics).map((id) => [id, isOn]));
    this.metrics.draft.update((draft) => draft && { ...draft, ticks: { ...draft.ticks, ...ticks } });
  }

  protected saveMetric(): void {
    this.saving.run(() => this.metrics.save(), {
      done: () => this.showSaved(),
      failed: (text, cause) => {
        console.error(cause);
        this.showError(text);
      },
      fallback: 'permissions.savingMetricError',
    });
  }

  private showSaved(): void {
    const title = this.translate.instant('permissions.metricsSaved');
    const { modalRef } = this.messages.modalMessage({
      modalTitle: title,
      message: '',
      modalType: 'success',
      successBtnTxt: 'noButton',
    });
    setTimeout(() => modalRef.hide(), SAVED_NOTE_MS);
  }

  private showError(text: string): FailureReport {
    const [title, button] = [this.translate.instant('error.title'), this.translate.instant('action.dismiss')];
    return this.messages.modalMessage({
      modalTitle: title,
      message: escapeHtml(text),
      modalType: 'error',
      successBtnTxt: button,
    }).modalRef;
  }
}
