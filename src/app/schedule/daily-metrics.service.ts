import { Service } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { ONLY_READS } from '#core/http/api.service';
import type { ConnectedMetrics, DailyMetric, DisplayedMetric, MetricSelection, MetricValues } from './metrics.records';
import { SCHEDULE, ScheduleRequests } from './schedule-requests';
import { monthFirst, trackedMetrics } from './schedule-wire';

/** Reads and saves the athlete's daily well-being metrics. A `date` is a `Day` or "MM/DD/YYYY". */
@Service()
export class DailyMetricsService extends ScheduleRequests {
  getSelectedMetrics(): Observable<MetricSelection> {
    return this.ask<Partial<MetricSelection> | null>('getmetricstotrack').pipe(
      map((selection) => ({ trackList: selection?.trackList ?? [], displayList: selection?.displayList ?? [] })),
    );
  }

  saveMetrics({ displayList, trackList }: MetricSelection): Observable<unknown> {
    return this.send('savemetricstotrack', { displayList, trackList });
  }

  getMetricsForDay(date: string): Observable<DailyMetric[]> {
    const query = { athleteId: this.memberId, date: monthFirst(date) };
    return this.api
      .read<{ metrics?: DailyMetric[] }>(`${SCHEDULE}/getMetricsDetails`, { query })
      .pipe(map(({ metrics }) => metrics ?? []));
  }

  getMetricsToDisplay(selection: MetricSelection, date: string): Observable<DisplayedMetric[]> {
    return this.getMetricsForDay(date).pipe(map((metrics) => trackedMetrics(metrics, selection)));
  }

  saveMetricValues(metrics: MetricValues, date: string): Observable<unknown> {
    return this.send('savemetricsvalues', { metrics, metricsDate: monthFirst(date) });
  }

  getMetricValues(): Observable<unknown> {
    return this.api.postEnvelope(`${SCHEDULE}/getmetricsvalues`, {}, ONLY_READS);
  }

  getConnectedMetrics(): Observable<ConnectedMetrics> {
    return this.api.read(`${SCHEDULE}/getConnectedMetrics`, { query: { athleteId: this.memberId } });
  }
}
