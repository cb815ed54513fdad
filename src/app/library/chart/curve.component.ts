import { Component, computed, input } from '@angular/core';
import type { ChartKey } from './chart-types';
import { type Curve, type CurveAxis, curvePath } from './curve-path';

@Component({
  selector: 'g[libCurve]',
  template: `
    @if (!shape()) {
      <svg:path class="area" [attr.d]="paths().area" />
    }
    <svg:path class="line" [class.is-strong]="shape() === 'strong-line'" [attr.d]="paths().line" />
  `,
  host: { '[style.--c]': 'curve().color' },
  styles: `
    .area {
      fill: var(--c);
      fill-opacity: 0.3;
    }
    .line {
      fill: none;
      stroke: var(--c);
      vector-effect: non-scaling-stroke;
    }
    .line.is-strong {
      stroke-width: 2;
    }
    /* The colours of the channels are half transparent. A thin line needs them at full strength. */
    @supports (color: rgb(from red r g b)) {
      .line {
        stroke: rgb(from var(--c) r g b / 1);
      }
    }
  `,
})
export class CurveComponent {
  readonly axis = input.required<CurveAxis>();
  readonly curve = input.required<Curve>({ alias: 'libCurve' });
  readonly shape = input.required<ChartKey['shape']>();

  protected readonly paths = computed(() => curvePath(this.axis(), this.curve()));
}
