import { Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { rxResource, takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { SETTINGS_PAGES } from '#core/constants/menus';
import { MessagesService } from '#core/dialogs/messages.service';
import { isTrue } from '#core/flag';
import { latestOf, readAgain } from '#core/http/answer-of';
import { serverMessageOf } from '#core/http/failures';
import { Saving } from '#core/http/saving';
import { type Id, sameId } from '#core/ids';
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

const idsWith = (flag: 'tracked' | 'displayed', metrics: TrackableMetric[]): Id[] =>
  metrics.filter((metric) => isTrue(metric[flag])).map(({ metricId }) => metricId);

const isAmong = (ids: Id[], id: Id) => ids.some((other) => sameId(other, id));

/** Which metrics the day's page offers, and the way to have Garmin measure some of them. */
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
  protected readonly metrics = rxResource({ stream: () => this.service.getConnectedMetrics() });
  private readonly allMetrics = latestOf(this.metrics);
  private readonly manual = computed(() => this.allMetrics()?.Manual ?? []);
  private readonly measured = computed(() => this.allMetrics()?.['Garmin Health'] ?? []);
  /** Apart from what was read, so that reading again undoes no tick. */
  private readonly editedIds = signal<Id[] | undefined>(undefined);
  private readonly selectedMetricIds = computed(() => this.editedIds() ?? idsWith('tracked', this.manual()));

  protected readonly rows = computed(() =>
    this.manual().map((metric) => ({
      ...metric,
      isSelected: isAmong(this.selectedMetricIds(), metric.metricId),
      isGarminMetric: isAmong(idsWith('tracked', this.measured()), metric.metricId),
    })),
  );
  /** The list waits for this, or the Garmin box above it would come and go. */
  protected readonly knowsGarmin = this.connections.isAnswered;
  protected readonly offersGarmin = computed(() => {
    const { garmin } = this.connections.devices();
    return !garmin || !garminAllows([garmin], 'HEALTH_EXPORT');
  });

  constructor() {
    this.connections.changed.pipe(takeUntilDestroyed()).subscribe(() => readAgain(this.metrics));
    effect(() => {
      const failure = this.metrics.error();
      if (!failure) return;
      untracked(() =>
        this.showError(serverMessageOf(failure.cause ?? failure) ?? this.translate.instant('error.somethingWrong')),
      );
    });
  }

  protected addGarminHealthStart(): void {
    this.connections.connect('garmin', 'garminHealthAdd', SETTINGS_PAGES.dailyMetrics, true);
  }

  protected editTrackableMetric(metricId: Id): void {
    const ids = this.selectedMetricIds();
    this.editedIds.set(isAmong(ids, metricId) ? ids.filter((id) => !sameId(id, metricId)) : [...ids, metricId]);
  }

  protected clearSelectedMetrics(): void {
    this.editedIds.set([]);
  }

  protected saveMetric(): void {
    const trackList = [...new Set(this.selectedMetricIds())];
    const displayList = idsWith('displayed', [...this.manual(), ...this.measured()]);
    this.saving.run(() => this.service.saveMetrics({ trackList, displayList }), {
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

  private showError(text: string): void {
    const [title, button] = [this.translate.instant('error.title'), this.translate.instant('action.dismiss')];
    this.messages.modalMessage({
      modalTitle: title,
      message: escapeHtml(text),
      modalType: 'error',
      successBtnTxt: button,
    });
  }
}
