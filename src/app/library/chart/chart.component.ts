import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  effect,
  type ElementRef,
  ErrorHandler,
  inject,
  input,
  linkedSignal,
  model,
  output,
  PendingTasks,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import type { EChartsType } from 'echarts/core';
import { LoadErrorComponent } from '../load-error/load-error.component';
import { KIT_THEME, withTokens } from './chart-look';
import type { ChartOption, ChartPoint, ChartRange } from './chart-types';
import { ChartZoom } from './chart-zoom';

const fetchCode = () => import('./echarts');

/** Fetches the charts' code beside a screen's data. A failure is told by the chart, when it asks for itself. */
export const preloadCharts = (): void => void fetchCode().catch(() => undefined);

/** Lines, areas and bars in the kit's look. It is 230 pixels high unless `--height` says otherwise. */
@Component({
  selector: 'lib-chart',
  imports: [LoadErrorComponent],
  template: `
    <div
      #area
      class="drawing"
      role="img"
      [attr.aria-label]="summary()"
      [hidden]="hasFailed()"
      (pointerdown)="isHeld.set(true)"
    ></div>
    @if (hasFailed()) {
      <lib-load-error (retry)="create()" />
    }
  `,
  styles: `
    :host {
      position: relative;
      display: grid;
      align-content: center;
      height: var(--height, 230px);
    }
    /* Out of the flow, so that the canvas never keeps its column from shrinking. */
    .drawing {
      position: absolute;
      inset: 0;
      touch-action: pan-y;
    }
  `,
  host: { '(document:pointerup)': 'isHeld.set(false)', '(document:pointercancel)': 'isHeld.set(false)' },
})
export class ChartComponent {
  private readonly destroyRef = inject(DestroyRef);
  private readonly tasks = inject(PendingTasks);
  private readonly errorHandler = inject(ErrorHandler);

  readonly option = input.required<ChartOption>();
  /** What a screen reader says in place of the drawing. Already translated. */
  readonly summary = input.required<string>();
  /** The whole stretch of an x axis of numbers. With it, wheel and pinch zoom and a drag pans, all grids together. */
  readonly extent = input<ChartRange>();
  /** The stretch on show; null for all of it. */
  readonly range = model<ChartRange | null>(null);
  readonly pointClick = output<ChartPoint>();

  protected readonly hasFailed = signal(false);
  protected readonly isHeld = signal(false);
  /** Drawing anew would end a drag, so a new option waits until the chart is let go. */
  private readonly dueOption = linkedSignal<{ option: ChartOption; isHeld: boolean }, ChartOption>({
    source: () => ({ option: this.option(), isHeld: this.isHeld() }),
    computation: ({ option, isHeld }, before) => (isHeld && before ? before.value : option),
  });
  private readonly area = viewChild.required<ElementRef<HTMLElement>>('area');
  private readonly chart = signal<EChartsType | undefined>(undefined);
  private readonly zoom = computed(() => {
    const extent = this.extent();
    return extent && new ChartZoom(extent);
  });
  /** The range that the canvas shows. */
  private drawnRange: ChartRange | null = null;

  constructor() {
    afterNextRender(() => this.create());
    effect(() => this.draw());
    effect(() => {
      const [chart, range] = [this.chart(), this.range()];
      const zoom = untracked(this.zoom);
      if (!chart || !zoom || range === this.drawnRange) return;
      this.drawnRange = range;
      chart.dispatchAction({ type: 'dataZoom', ...zoom.sharesOf(range) }, { silent: true });
    });
  }

  /** For buttons: 2 shows half as much, 0.5 twice as much. */
  zoomBy(factor: number): void {
    this.range.update((range) => this.zoom()?.scaled(range, factor) ?? null);
  }

  protected create(): void {
    this.hasFailed.set(false);
    this.tasks.run(async () => {
      const code = await fetchCode().catch((failure: unknown) => this.errorHandler.handleError(failure));
      if (this.destroyRef.destroyed) return;
      if (code) this.adopt(code.init(this.area().nativeElement, this.painted(KIT_THEME)));
      else this.hasFailed.set(true);
    });
  }

  private adopt(chart: EChartsType): void {
    const sizes = new ResizeObserver(() => chart.resize());
    sizes.observe(chart.getDom());
    this.destroyRef.onDestroy(() => {
      sizes.disconnect();
      chart.dispose();
    });

    chart.on('click', 'series', ({ seriesId = '', dataIndex, value }) =>
      this.pointClick.emit({ key: seriesId, index: dataIndex, value }),
    );
    chart.on('datazoom', (event) => {
      const [shares] = (event as { batch: [{ start: number; end: number }] }).batch;
      this.drawnRange = this.zoom()?.rangeOf(shares) ?? null;
      this.range.set(this.drawnRange);
    });
    this.chart.set(chart);
  }

  private draw(): void {
    const [chart, zoom] = [this.chart(), this.zoom()];
    if (!chart) return;
    const option = this.painted(this.dueOption());
    this.drawnRange = untracked(this.range);
    chart.setOption(zoom?.addTo(option, this.drawnRange) ?? option, { notMerge: true });
  }

  private painted<Value>(value: Value): Value {
    const style = getComputedStyle(this.area().nativeElement);
    return withTokens(value, (token) => style.getPropertyValue(token).trim());
  }
}
