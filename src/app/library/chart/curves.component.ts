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
import { dragged, rangeWithin, zoomed } from './chart-range';
import type { ChartRange } from './chart-types';
import { CurveComponent } from './curve.component';
import { type Curve, type CurveAxis, SHEET } from './curve-path';
import { shapesOf } from './curve-shapes';

export interface CurveTick {
  position: number;
  label: string;
}

/** A dashed horizontal line across the plot, with a label near its right end. */
export interface CurveLevel {
  /** The key of the curve whose scale and colour the line uses. */
  key: string;
  value: number;
  text: string;
  /** The label's distance in pixels from the right edge. */
  right: number;
  /** The label's distance in pixels from the upper edge. By default, the label is on its line. */
  top?: number;
}

/** How far the mouse or a finger must move for a drag, as fractions of the plot's width. Less is a click or a tap. */
const [CLICK_SHARE, TAP_SHARE] = [0.005, 0.02];
/** How far an arrow key moves the visible range, as a fraction of that range. */
const KEY_STEP = 0.25;

/** Returns the distance of a value from the plot's upper edge, in percent. */
const heightOf = ({ bottom, top }: Curve, value: number): number => ((top - value) / (top - bottom)) * 100;

/**
 * A chart of curves over one x axis, for studying a long recording. Dragging with the mouse selects a range and zooms
 * to it, or moves the visible range if `dragMoves` is set. The wheel and two fingers zoom, one finger and the arrow
 * keys move the visible range, and a double click shows everything. Charts that share the models `range`, `pointed` and
 * `selection` zoom, highlight and select together.
 */
@Component({
  selector: 'lib-curves',
  imports: [CurveComponent, NoCoastingDirective],
  templateUrl: './curves.component.html',
  styleUrl: './curves.component.css',
  host: { '(document:pointerdown)': 'pressAround($event)', '(document:keydown.escape)': 'dropSelection()' },
})
export class CurvesComponent {
  readonly axis = input.required<CurveAxis>();
  readonly curves = input.required<Curve[]>();
  readonly ticks = input<CurveTick[]>([]);
  readonly levels = input<CurveLevel[]>([]);
  /** What screen readers read instead of the drawing. Already translated. */
  readonly summary = input.required<string>();
  /** Creates the box that shows the values at a point: see `hoverBox`. */
  readonly boxAt = input.required<(index: number) => HTMLElement>();
  /** Whether dragging with the mouse moves the visible range, as with a finger, instead of selecting a new range. */
  readonly dragMoves = input(false, { transform: booleanAttribute });

  /** The visible range, or null for everything. */
  readonly range = model<ChartRange | null>(null);
  /** The index of the point under the pointer. */
  readonly pointed = model<number | null>(null);
  /** The range that a drag is selecting. */
  readonly selection = model<ChartRange | null>(null);

  private readonly plot = viewChild.required<ElementRef<HTMLElement>>('plot');
  private readonly box = viewChild<ElementRef<HTMLElement>>('box');
  /** The positions of the pointers that move the range, as fractions of the plot's width, by pointer id. */
  private readonly held = new Map<number, number>();
  /** The value on the x axis at which the mouse began to select. */
  private anchor?: number;
  /** The range that was visible when the current gesture began. */
  private former?: ChartRange;

  private readonly whole = computed((): ChartRange => {
    const { positions } = this.axis();
    return { min: positions[0]!, max: positions.at(-1)! };
  });
  private readonly shown = computed(() => this.range() ?? this.whole());

  protected readonly viewBox = computed(() => {
    const { min, max } = this.shown();
    const whole = this.whole();
    const scale = SHEET.width / (whole.max - whole.min);
    return `${(min - whole.min) * scale} 0 ${(max - min) * scale} ${SHEET.height}`;
  });
  protected readonly shapes = computed(() => shapesOf(this.curves()));
  protected readonly labels = computed(() =>
    this.ticks().map(({ position, label }) => ({ label, left: this.percentOf(position) })),
  );
  protected readonly lines = computed(() =>
    this.levels().flatMap((level) => {
      const curve = this.curves().find(({ key }) => key === level.key);
      return curve ? { ...level, color: curve.color, height: heightOf(curve, level.value) } : [];
    }),
  );
  /** The point under the pointer and its dots on the curves. Undefined if the point isn't in the visible range. */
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
    const shown = this.shown();
    if (!selection) return undefined;
    // Keep the band within the plot: the wheel may have zoomed since the drag began.
    const left = this.percentOf(Math.max(selection.min, shown.min));
    return { left, width: this.percentOf(Math.min(selection.max, shown.max)) - left };
  });

  constructor() {
    afterRenderEffect(() => {
      const guide = this.guide();
      const box = this.box()?.nativeElement;
      if (guide && box) box.replaceChildren(this.boxAt()(guide.index));
    });
  }

  /**
   * Zooms when a button outside the chart is pressed: a factor of 2 shows half as much, 0.5 twice as much. The
   * highlighted point stays in place.
   */
  zoomBy(factor: number): void {
    const guide = this.guide();
    this.zoom(factor, guide && this.axis().positions[guide.index]);
  }

  protected press(event: PointerEvent): void {
    if (event.button) return;
    this.plot().nativeElement.setPointerCapture(event.pointerId);
    this.former ??= this.shown();
    const { share, value } = this.placeOf(event);
    if (event.pointerType === 'mouse' && !this.dragMoves()) this.anchor = value;
    else this.held.set(event.pointerId, share);
  }

  protected follow(event: PointerEvent): void {
    const { share, value } = this.placeOf(event);
    if (this.held.has(event.pointerId)) {
      const before = [...this.held.values()];
      this.held.set(event.pointerId, share);
      this.range.update((range) => dragged(this.whole(), range, before, [...this.held.values()]));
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

  /** Ends a drag, even one that ends outside the chart or because the page scrolls instead. */
  protected letGo({ pointerId }: PointerEvent): void {
    this.held.delete(pointerId);
    if (!this.held.size) this.former = undefined;
    this.dropSelection();
  }

  protected dropSelection(): void {
    this.anchor = undefined;
    this.selection.set(null);
  }

  /** Removes the highlight when the mouse leaves. A point that a finger has touched stays highlighted. */
  protected leave({ pointerType }: PointerEvent): void {
    if (pointerType === 'mouse') this.pointed.set(null);
  }

  protected pressAround({ target }: Event): void {
    if (!this.plot().nativeElement.contains(target as Node)) this.pointed.set(null);
  }

  protected turnWheel(event: WheelEvent): void {
    // Browsers report a pinch on a touchpad as small turns of the wheel with Ctrl.
    const factor = Math.exp(-event.deltaY * (event.ctrlKey ? 0.01 : 0.001));
    // If everything is visible, there is nothing to zoom out of, so let the page scroll.
    if (!this.range() && factor <= 1) return;
    event.preventDefault();
    this.zoom(factor, this.placeOf(event).value);
    this.pointed.set(null);
  }

  /** Moves the visible range. If everything is visible, the page handles the key. */
  protected moveByKey(event: Event, steps: number): void {
    const range = this.range();
    if (!range) return;
    event.preventDefault();
    const way = (range.max - range.min) * KEY_STEP * steps;
    this.range.set(rangeWithin(this.whole(), { min: range.min + way, max: range.max + way }));
  }

  private zoom(factor: number, around?: number): void {
    this.range.update((range) => zoomed(this.whole(), range, factor, around));
  }

  /**
   * Whether the current gesture has changed the visible range. The hover box is then hidden, since it would cover the
   * averages of the new range.
   */
  private hasChangedStretch(): boolean {
    const { min, max } = this.shown();
    const { former = { min, max } } = this;
    return Math.max(Math.abs(min - former.min), Math.abs(max - former.max)) > (max - min) * TAP_SHARE;
  }

  private pointAt(event: PointerEvent): void {
    const { positions } = this.axis();
    const { value } = this.placeOf(event);
    const next = positions.findIndex((position) => position >= value);
    const isNearerBefore = next > 0 && value - positions[next - 1]! < positions[next]! - value;
    this.pointed.set(this.held.size > 1 || this.hasChangedStretch() ? null : next - Number(isNearerBefore));
  }

  /** Returns the pointer's position on the plot as a fraction of the width, and the value on the x axis there. */
  private placeOf({ clientX }: MouseEvent): { share: number; value: number } {
    const { left, width } = this.plot().nativeElement.getBoundingClientRect();
    const share = Math.min(Math.max((clientX - left) / width, 0), 1);
    const { min, max } = this.shown();
    // At the right end, rounding must not result in a value beyond the last point.
    return { share, value: Math.min(min + share * (max - min), max) };
  }

  private percentOf(value: number): number {
    const { min, max } = this.shown();
    return ((value - min) / (max - min)) * 100;
  }
}
