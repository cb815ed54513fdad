import {
  afterRenderEffect,
  booleanAttribute,
  Component,
  computed,
  type ElementRef,
  input,
  model,
  viewChild,
} from '@angular/core';
import { NoCoastingDirective } from '../swipe/no-coasting.directive';
import { rangeWithin, zoomed } from './chart-range';
import type { ChartRange } from './chart-types';
import { CurveComponent } from './curve.component';
import { type Curve, type CurveAxis, SHEET } from './curve-path';

export interface CurveTick {
  position: number;
  label: string;
}

/** A dashed line over the plot, with a label beside its right end. */
export interface CurveLevel {
  /** The curve's key. */
  key: string;
  value: number;
  text: string;
  /** The label's distance in pixels from the right edge. */
  right: number;
  /** And from the upper edge, where it does not sit on its line. */
  top?: number;
}

/** A place on the plot: its part of the width, and the value there. */
interface Place {
  share: number;
  value: number;
}

/** A mouse that moves less across the plot has only clicked. */
const CLICK_SHARE = 0.005;

/** From the upper edge, in percent. */
const heightOf = ({ bottom, top }: Curve, value: number): number => ((top - value) / (top - bottom)) * 100;

/**
 * Curves over one x axis, to study a long recording in: a drag with the mouse selects a stretch and zooms to it, or moves
 * along; wheel and two fingers zoom, one finger moves, a double click shows all. Charts that share the models act as one.
 */
@Component({
  selector: 'lib-curves',
  imports: [CurveComponent, NoCoastingDirective],
  templateUrl: './curves.component.html',
  styleUrl: './curves.component.css',
  host: { '(document:pointerdown)': 'pressAround($event)' },
})
export class CurvesComponent {
  readonly axis = input.required<CurveAxis>();
  readonly curves = input.required<Curve[]>();
  readonly ticks = input<CurveTick[]>([]);
  readonly levels = input<CurveLevel[]>([]);
  /** What a screen reader says in place of the drawing. Already translated. */
  readonly summary = input.required<string>();
  /** Makes the box that tells the values at a point: see `hoverBox`. */
  readonly boxAt = input.required<(index: number) => HTMLElement>();
  /** A drag with the mouse moves along, as a finger always does. */
  readonly dragMoves = input(false, { transform: booleanAttribute });

  /** The stretch on show; null for all of it. */
  readonly range = model<ChartRange | null>(null);
  /** The index of the point under the pointer. */
  readonly pointed = model<number | null>(null);
  /** The stretch that a drag is selecting. */
  readonly selection = model<ChartRange | null>(null);

  private readonly plot = viewChild.required<ElementRef<HTMLElement>>('plot');
  private readonly box = viewChild<ElementRef<HTMLElement>>('box');
  /** What each finger holds: a value, and where on the plot it is now. */
  private readonly held = new Map<number, Place>();
  /** Where the mouse began to select. */
  private anchor?: number;

  private readonly whole = computed((): ChartRange => {
    const { positions } = this.axis();
    return { min: positions[0]!, max: positions.at(-1)! };
  });
  private readonly shown = computed(() => this.range() ?? this.whole());

  protected readonly viewBox = computed(() => {
    const [{ min, max }, whole] = [this.shown(), this.whole()];
    const scale = SHEET.width / (whole.max - whole.min);
    return `${(min - whole.min) * scale} 0 ${(max - min) * scale} ${SHEET.height}`;
  });
  /** Fills on top of each other turn to mud, so only the first curve that has values gets one. */
  protected readonly filled = computed(() =>
    this.curves().find(({ values }) => values.some((value) => !Number.isNaN(value))),
  );
  protected readonly labels = computed(() =>
    this.ticks().map(({ position, label }) => ({ label, left: this.percentOf(position) })),
  );
  protected readonly lines = computed(() =>
    this.levels().flatMap((level) => {
      const curve = this.curves().find(({ key }) => key === level.key);
      return curve ? { ...level, color: curve.color, height: heightOf(curve, level.value) } : [];
    }),
  );
  /** The point under the pointer, while it is on show. */
  protected readonly guide = computed(() => {
    const index = this.pointed();
    const left = index === null ? -1 : this.percentOf(this.axis().positions[index]!);
    if (index === null || !(left >= 0 && left <= 100)) return undefined;
    const dots = this.curves().flatMap((curve) => {
      const height = heightOf(curve, curve.values[index]!);
      return height >= 0 && height <= 100 ? { key: curve.key, color: curve.color, height } : [];
    });
    return { index, left, dots };
  });
  protected readonly band = computed(() => {
    const selection = this.selection();
    if (!selection) return undefined;
    const [left, right] = [this.percentOf(selection.min), this.percentOf(selection.max)];
    return { left, width: right - left };
  });

  constructor() {
    afterRenderEffect(() => {
      const [guide, box] = [this.guide(), this.box()?.nativeElement];
      if (guide && box) box.replaceChildren(this.boxAt()(guide.index));
    });
  }

  /** For buttons: 2 shows half as much, 0.5 twice as much. What the pointer is on stays in its place. */
  zoomBy(factor: number): void {
    const guide = this.guide();
    this.zoom(factor, guide && this.axis().positions[guide.index]);
  }

  protected press(event: PointerEvent): void {
    if (event.button) return;
    this.plot().nativeElement.setPointerCapture(event.pointerId);
    const place = this.placeOf(event);
    if (event.pointerType === 'mouse' && !this.dragMoves()) this.anchor = place.value;
    else this.held.set(event.pointerId, place);
  }

  protected follow(event: PointerEvent): void {
    const { share, value } = this.placeOf(event);
    const place = this.held.get(event.pointerId);
    if (place) {
      place.share = share;
      this.drag();
    } else if (this.anchor !== undefined) {
      this.selection.set({ min: Math.min(this.anchor, value), max: Math.max(this.anchor, value) });
    }
    this.pointAt(event);
  }

  protected release(event: PointerEvent): void {
    const selection = this.selection();
    const { min, max } = this.shown();
    if (selection && selection.max - selection.min > (max - min) * CLICK_SHARE)
      this.range.set(rangeWithin(this.whole(), selection));
    this.pointAt(event);
  }

  /** However a drag ends, also off the chart or because the page scrolls instead. */
  protected letGo({ pointerId }: PointerEvent): void {
    this.held.delete(pointerId);
    for (const place of this.held.values()) place.value = this.valueAt(place.share);
    this.anchor = undefined;
    this.selection.set(null);
  }

  /** What a finger has pointed at stays so when it is lifted. */
  protected leave({ pointerType }: PointerEvent): void {
    if (pointerType === 'mouse') this.pointed.set(null);
  }

  protected pressAround({ target }: Event): void {
    if (!this.plot().nativeElement.contains(target as Node)) this.pointed.set(null);
  }

  protected turnWheel(event: WheelEvent): void {
    // Two fingers on a touchpad arrive as small turns with Ctrl.
    const factor = Math.exp(-event.deltaY * (event.ctrlKey ? 0.01 : 0.001));
    // With all on show there is nothing to zoom out of, so the page scrolls.
    if (!this.range() && factor <= 1) return;
    event.preventDefault();
    this.zoom(factor, this.placeOf(event).value);
  }

  private zoom(factor: number, around?: number): void {
    this.range.update((range) => zoomed(this.whole(), range, factor, around));
  }

  /** What the fingers hold stays under them. */
  private drag(): void {
    const [one, other] = [...this.held.values()];
    const { min, max } = this.shown();
    const stretched = other && Math.abs((other.value - one!.value) / (other.share - one!.share));
    const width = stretched || max - min;
    const start = one!.value - one!.share * width;
    this.range.set(rangeWithin(this.whole(), { min: start, max: start + width }));
  }

  private pointAt(event: PointerEvent): void {
    const { positions } = this.axis();
    const { value } = this.placeOf(event);
    const next = positions.findIndex((position) => position >= value);
    const isNearerBefore = next > 0 && value - positions[next - 1]! < positions[next]! - value;
    this.pointed.set(this.held.size > 1 ? null : next - Number(isNearerBefore));
  }

  private placeOf({ clientX }: MouseEvent): Place {
    const { left, width } = this.plot().nativeElement.getBoundingClientRect();
    const share = Math.min(Math.max((clientX - left) / width, 0), 1);
    return { share, value: this.valueAt(share) };
  }

  private valueAt(share: number): number {
    const { min, max } = this.shown();
    // At the right end, rounding must not lead beyond the last point.
    return Math.min(min + share * (max - min), max);
  }

  private percentOf(value: number): number {
    const { min, max } = this.shown();
    return ((value - min) / (max - min)) * 100;
  }
}
