import { booleanAttribute, Component, computed, inject, input, model, signal, viewChild } from '@angular/core';
import { TranslationService } from '#core/language/translation.service';
import { followOwnWidth } from '#core/platform/follow-own-width';
import { ChartLegendComponent } from '#library/chart/chart-legend.component';
import type { ChartRange } from '#library/chart/chart-types';
import { shapesOf } from '#library/chart/curve-shapes';
import { CurvesComponent } from '#library/chart/curves.component';
import { averagesOf, type ChartView, hoverBoxOf, legendEntryOf, positionLabelOf, ticksOf } from './session-plot';

/** A chart of one or more channels, with its legend below. If it is zoomed in, it shows each channel's average. */
@Component({
  selector: 'app-session-curves',
  imports: [ChartLegendComponent, CurvesComponent],
  template: `
    <lib-curves
      [axis]="view().curves.axis(view().mode)"
      [curves]="drawn()"
      [ticks]="ticks()"
      [levels]="averages()"
      [summary]="summary()"
      [boxAt]="boxAt()"
      [dragMoves]="dragMoves()"
      [(range)]="range"
      [(pointed)]="pointed"
      [(selection)]="selection"
    />
    <lib-chart-legend [entries]="legend()" />
  `,
  styles: ':host { display: block; }',
})
export class SessionCurvesComponent {
  private readonly translation = inject(TranslationService);

  readonly view = input.required<ChartView>();
  readonly dragMoves = input(false, { transform: booleanAttribute });
  readonly range = model.required<ChartRange | null>();
  readonly pointed = model<number | null>(null);
  readonly selection = model<ChartRange | null>(null);

  readonly chart = viewChild.required(CurvesComponent);

  /** The chart's width in pixels. Beside other cards, the chart is narrow even in a wide window. */
  private readonly width = signal(0);
  private readonly shown = computed(() => this.range() ?? this.view().curves.extentOf(this.view().mode)!);
  protected readonly drawn = computed(() => this.view().channels.map(this.view().curves.curve));
  protected readonly legend = computed(() => {
    const shapes = shapesOf(this.drawn());
    return this.view().channels.map((channel, index) => ({ ...legendEntryOf(channel), shape: shapes[index] }));
  });
  protected readonly ticks = computed(() => ticksOf(this.view(), this.shown()));
  protected readonly averages = computed(() => {
    const range = this.range();
    return range ? averagesOf(this.view(), range, this.width()) : [];
  });
  protected readonly boxAt = computed(() => (index: number) => hoverBoxOf(this.view(), index));

  /** The chart's description for screen readers: its curves, the visible range and, if zoomed in, the averages. */
  protected readonly summary = computed(() => {
    const { channels } = this.view();
    const [from, to] = [this.shown().min, this.shown().max].map((end) => positionLabelOf(this.view(), end));
    const names = channels.map(
      (channel) => this.averages().find(({ key }) => key === channel)?.text ?? legendEntryOf(channel).label,
    );
    return this.translation.instant('sessionData.chartSummary', { curves: names.join(', '), from, to });
  });

  constructor() {
    followOwnWidth((width) => this.width.set(width));
  }
}
