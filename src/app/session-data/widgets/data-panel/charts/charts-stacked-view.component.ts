import { booleanAttribute, Component, computed, input, model, signal, viewChild } from '@angular/core';
import type { ChartRange } from '#library/chart/chart-types';
import type { ActivityStats } from '../../../session-data.records';
import { ChartStatsComponent } from './chart-stats.component';
import { SessionCurvesComponent } from './session-curves.component';
import { type ChartView, legendEntryOf } from './session-plot';

/** A chart for each channel, with its statistics below. Pointer, selection and zoom are the same in all charts. */
@Component({
  selector: 'app-charts-stacked-view',
  imports: [ChartStatsComponent, SessionCurvesComponent],
  template: `
    @for (chart of charts(); track chart.name) {
      <section>
        <h3>{{ chart.name }}</h3>
        <app-session-curves
          [view]="chart.view"
          [dragMoves]="dragMoves()"
          [(range)]="range"
          [(pointed)]="pointed"
          [(selection)]="selection"
        />
        <app-chart-stats
          [selMetric]="chart.view.channels"
          [activityStats]="activityStats()"
          [units]="view().curves.units"
        />
      </section>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--s4);
      padding-top: var(--s2);
    }
    h3 {
      margin-bottom: var(--s2);
    }
  `,
})
export class ChartsStackedViewComponent {
  readonly view = input.required<ChartView>();
  readonly activityStats = input<ActivityStats>();
  readonly dragMoves = input(false, { transform: booleanAttribute });
  readonly range = model.required<ChartRange | null>();

  readonly first = viewChild.required(SessionCurvesComponent);

  protected readonly pointed = signal<number | null>(null);
  protected readonly selection = signal<ChartRange | null>(null);
  protected readonly charts = computed(() =>
    this.view().channels.map((channel) => ({
      name: legendEntryOf(channel).label,
      view: { ...this.view(), channels: [channel] },
    })),
  );
}
