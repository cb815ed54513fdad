import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  computed,
  contentChild,
  ElementRef,
  inject,
  input,
  output,
  signal,
  TemplateRef,
} from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { of } from 'rxjs';
import { afterPaint } from '#core/platform/after-paint';
import { isEnlarged } from '#core/platform/enlarged-page';
import { addDays, type Day, daysBetween, mondayOf } from '#core/time/days';

/** How far a finger or a mouse can move before a press becomes a drag. */
const SLOP_PX = 8;
const FLICK_PX = 30;
const FLICK_MS = 1000;

/**
 * Shows one day, and lets the member drag to the next or the previous one. The parent component provides the template
 * for a day. The day before the week and the day after it are rendered too, so that the member can drag beyond the
 * week.
 */
@Component({
  selector: 'app-day-pager',
  imports: [NgTemplateOutlet],
  template: `
    <div class="track" [class.is-dragged]="drag() !== null" [style.translate.px]="drag() ?? 0">
      @for (day of days(); track day) {
        @let isAside = day !== activeDay();
        <div [inert]="isAside" [attr.aria-hidden]="isAside || null" [style.--at]="daysBetween(activeDay(), day)">
          @if (!isAside || drawsAside()) {
            <ng-container *ngTemplateOutlet="slide(); context: { $implicit: day }" />
          }
        </div>
      }
    </div>
  `,
  styles: `
    :host {
      display: block;
      margin-inline: calc(-1 * var(--gutter));
      padding-inline: var(--gutter);
      overflow: clip;
      touch-action: var(--touch-enlarged, pan-y pinch-zoom);
      -webkit-user-select: none;
      user-select: none;
    }
    .track,
    .track > div {
      position: relative;
      transition: translate var(--slow) var(--ease);
    }
    .track.is-dragged {
      transition: none;
      pointer-events: none;
    }
    .track > div {
      translate: calc(var(--at) * (100% + 15px));
    }
    .track > [inert] {
      position: absolute;
      inset: 0 0 auto;
    }
  `,
  host: {
    '(pointerdown)': 'press($event)',
    '(pointermove)': 'follow($event)',
    '(pointerup)': 'release($event)',
    '(pointercancel)': 'settle()',
    '(touchmove)': 'claim($event)',
    '(dragstart)': '$event.preventDefault()',
  },
})
export class DayPagerComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private start?: PointerEvent;

  readonly activeDay = input.required<Day>();
  /** Whether the first data is loading. Meanwhile, only the active day is rendered, unless the member drags. */
  readonly isLoading = input(false);
  /** Emits 1 for the next day, and -1 for the previous one. */
  readonly turned = output<number>();

  protected readonly slide = contentChild.required(TemplateRef);
  protected readonly daysBetween = daysBetween;
  protected readonly drag = signal<number | null>(null);
  private readonly painted = rxResource({
    params: () => !this.isLoading() || undefined,
    stream: () => afterPaint(of(true)),
  });
  protected readonly drawsAside = computed(() => this.painted.hasValue() || this.drag() !== null);
  private readonly monday = computed(() => mondayOf(this.activeDay()));
  protected readonly days = computed(() => Array.from({ length: 9 }, (_, index) => addDays(this.monday(), index - 1)));

  protected press(event: PointerEvent): void {
    const movesPage = event.pointerType === 'touch' && isEnlarged();
    if (event.isPrimary && event.button === 0 && !movesPage) this.start = event;
  }

  protected follow(event: PointerEvent): void {
    if (event.pointerId !== this.start?.pointerId) return;
    // No button is pressed any more: it was released outside this element, before the drag had begun.
    if (!event.buttons) return this.settle();
    const [x, y] = [event.clientX - this.start.clientX, event.clientY - this.start.clientY];
    if (this.drag() === null) {
      if (Math.abs(x) < Math.max(SLOP_PX, Math.abs(y))) return;
      this.host.setPointerCapture(event.pointerId);
    }
    this.drag.set(Math.max(-this.host.clientWidth, Math.min(x, this.host.clientWidth)));
  }

  protected release(event: PointerEvent): void {
    if (event.pointerId !== this.start?.pointerId) return;
    const distance = this.drag() ?? 0;
    const needed = event.timeStamp - this.start.timeStamp < FLICK_MS ? FLICK_PX : this.host.clientWidth / 3;
    this.settle();
    if (Math.abs(distance) > needed) this.turned.emit(-Math.sign(distance));
  }

  /**
   * Prevents the browser from scrolling during a drag. After a flick, that scrolling would continue invisibly, and the
   * next tap would only stop it instead of pressing a button. A second finger ends the drag, since two fingers enlarge
   * the page.
   */
  protected claim(event: TouchEvent): void {
    if (event.touches.length > 1) this.settle();
    else if (this.drag() !== null && event.cancelable) event.preventDefault();
  }

  protected settle(): void {
    this.start = undefined;
    this.drag.set(null);
  }
}
