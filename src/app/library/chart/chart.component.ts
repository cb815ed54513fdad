import {
  afterNextRender,
  Component,
  DestroyRef,
  effect,
  type ElementRef,
  ErrorHandler,
  inject,
  input,
  output,
  PendingTasks,
  signal,
  viewChild,
} from '@angular/core';
import type { EChartsType } from 'echarts/core';
import { LoadErrorComponent } from '../load-error/load-error.component';
import { KIT_THEME, withTokens } from './chart-look';
import type { ChartOption, ChartPoint } from './chart-types';

const fetchCode = () => import('./echarts');

/** Loads the charts' code while a screen reads its data. Ignores failures: the chart tries again and reports them. */
export const preloadCharts = (): void => void fetchCode().catch(() => undefined);

/** A chart of lines, areas or bars in the design kit's look. It is 230 pixels high unless `--height` is set. */
@Component({
  selector: 'lib-chart',
  imports: [LoadErrorComponent],
  template: `
    <div #area class="drawing" role="img" [attr.aria-label]="summary()" [hidden]="hasFailed()"></div>
    @if (hasFailed()) {
      <lib-load-error (retry)="create()" (byItself)="create()" />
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
})
export class ChartComponent {
  private readonly destroyRef = inject(DestroyRef);
  private readonly tasks = inject(PendingTasks);
  private readonly errorHandler = inject(ErrorHandler);

  readonly option = input.required<ChartOption>();
  /** What screen readers read instead of the drawing. Already translated. */
  readonly summary = input.required<string>();
  readonly pointClick = output<ChartPoint>();

  protected readonly hasFailed = signal(false);
  private readonly area = viewChild.required<ElementRef<HTMLElement>>('area');
  private readonly chart = signal<EChartsType | undefined>(undefined);

  constructor() {
    afterNextRender(() => this.create());
    effect(() => this.chart()?.setOption(this.painted(this.option()), { notMerge: true }));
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
    this.chart.set(chart);
  }

  private painted<Value>(value: Value): Value {
    const style = getComputedStyle(this.area().nativeElement);
    return withTokens(value, (token) => style.getPropertyValue(token).trim());
  }
}
