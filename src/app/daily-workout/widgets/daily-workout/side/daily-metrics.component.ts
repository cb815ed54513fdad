import { Component, computed, inject, input, signal } from '@angular/core';
import { rxResource, takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { map, shareReplay, switchMap } from 'rxjs';
import { lastAnswerOf, readAgain } from '#core/http/answer-of';
import { IconComponent } from '#core/icons/icon.component';
import { Freshness } from '#core/http/freshness';
import { sameId } from '#core/ids';
import { withDecimalMark } from '#core/language/decimal-mark.pipe';
import { TranslationService } from '#core/language/translation.service';
import { afterPaint } from '#core/platform/after-paint';
import { UserProfileService } from '#core/profile/user-profile.service';
import type { Day } from '#core/time/days';
import { SessionDialogs } from '#session-actions/session-dialogs';
import { garminAllows } from '#devices/device-permissions';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import type { DisplayedMetric } from '#schedule/metrics.records';
import { DailyMetricsService } from '#schedule/daily-metrics.service';

const ROWS_AT_FIRST = 3;

/** The metrics that the athlete tracks, with the values for one day. */
@Component({
  selector: 'app-daily-metrics',
  imports: [IconComponent, LoadErrorComponent, RouterLink, TranslatePipe],
  templateUrl: './daily-metrics.component.html',
  styles: `
    .facts > div {
      min-height: 45px;
    }
    :host > .skeleton {
      height: calc(3 * 45px + var(--control) - var(--s3));
      background: var(--sunken);
    }
    dd > .btn {
      flex: none;
    }
    .btn-block {
      margin-bottom: calc(-1 * var(--s3));
    }
    .stack > .btn {
      white-space: normal;
    }
  `,
  host: { class: 'card', '[hidden]': 'rows()?.length === 0 && !invitesToConnect()' },
})
export class DailyMetricsComponent {
  private readonly service = inject(DailyMetricsService);
  private readonly freshness = inject(Freshness);
  private readonly profiles = inject(UserProfileService);
  private readonly dialogs = inject(SessionDialogs);
  private readonly language = inject(TranslationService).language;

  readonly date = input.required<Day>();

  /**
   * The metrics that the athlete has chosen to track, which are the same for every day. If they can't be read, the next
   * subscription tries again.
   */
  private readonly selectedMetrics = this.freshness
    .follow(() => this.service.getSelectedMetrics())
    .pipe(takeUntilDestroyed(), shareReplay(1));
  protected readonly metrics = rxResource({
    params: this.date,
    stream: ({ params }) =>
      afterPaint(this.selectedMetrics).pipe(
        switchMap((selection) => this.freshness.follow(() => this.service.getMetricsToDisplay(selection, params))),
      ),
  });
  /** The metrics to show. While another day's metrics are loading, the former rows stay, but without their values. */
  private readonly metricsToDisplay = lastAnswerOf(this.metrics);
  private readonly tracksNothing = computed(() => this.metricsToDisplay()?.length === 0 || undefined);
  private readonly isGarminHealthEnabled = rxResource({
    params: this.tracksNothing,
    stream: () =>
      this.profiles.getDevices().pipe(
        map((connections) => garminAllows(connections, 'HEALTH_EXPORT')),
        this.freshness.withStandIn(() => false),
      ),
  });

  protected readonly showsAll = signal(false);
  protected readonly canShowMore = computed(() => (this.metricsToDisplay()?.length ?? 0) > ROWS_AT_FIRST);
  protected readonly invitesToConnect = computed(() => this.isGarminHealthEnabled.value() === false);
  protected readonly rows = computed(() =>
    this.metricsToDisplay()
      ?.slice(0, this.showsAll() ? undefined : ROWS_AT_FIRST)
      .map((metric) => ({ metric, value: valueOf(metric, this.language()) })),
  );

  protected openAddEntry(metric: DisplayedMetric): void {
    const reload = () => readAgain(this.metrics);
    void this.dialogs.enterMetrics(metric, this.metricsToDisplay()!, this.date(), { reload });
  }
}

function valueOf({ model, metricOptions }: DisplayedMetric, language: string): string {
  // The value of a metric without options can be any string. Only a decimal number gets the language's decimal mark.
  if (!metricOptions?.length) return /^\d+\.\d+$/.test(model) ? withDecimalMark(model, language) : model;
  return metricOptions.find(({ optionKey }) => sameId(optionKey, model))?.optionValue ?? '';
}
