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

/** Parts of the plot's width. A mouse that moves less has only clicked, and a finger only tapped. */
const [CLICK_SHARE, TAP_SHARE] = [0.005, 0.02];
/** How much of the stretch an arrow key goes on by. */
const KEY_STEP = 0.25;

/** From the upper edge, in percent. */
const heightOf = ({ bottom, top }: Curve, value: number): number => ((top - value) / (top - bottom)) * 100;

/**
 * Curves over one x axis, to study a long recording in: a drag with the mouse selects a stretch and zooms to it, or moves
 * along; wheel and two fingers zoom, one finger and the arrow keys move, a double click shows all. Charts that share the
 * models act as one.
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
  /** Where on the plot each finger is, as a part of the width. */
  private readonly held = new Map<number, number>();
  /** Where the mouse began to select. */
  private anchor?: number;
  /** What was on show when the gesture under way began. */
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
    const shown = this.shown();
    if (!selection) return undefined;
    // The wheel may have zoomed since the drag began.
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

  /** For buttons: 2 shows half as much, 0.5 twice as much. What the pointer is on stays in its place. */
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

  /** However a drag ends, also off the chart or because the page scrolls instead. */
  protected letGo({ pointerId }: PointerEvent): void {
    this.held.delete(pointerId);
    if (!this.held.size) this.former = undefined;
    this.dropSelection();
  }

  protected dropSelection(): void {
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
    this.pointed.set(null);
  }

  /** With all on show there is nowhere to go, and the page may want the key. */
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

  /** The box would lie on the averages of the stretch that a gesture has just chosen. */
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

  /** A place on the plot: its part of the width, and the value there. */
  private placeOf({ clientX }: MouseEvent): { share: number; value: number } {
    const { left, width } = this.plot().nativeElement.getBoundingClientRect();
    const share = Math.min(Math.max((clientX - left) / width, 0), 1);
    const { min, max } = this.shown();
    // At the right end, rounding must not lead beyond the last point.
    return { share, value: Math.min(min + share * (max - min), max) };
  }

  private percentOf(value: number): number {
    const { min, max } = this.shown();
    return ((value - min) / (max - min)) * 100;
  }
}
