import { NgTemplateOutlet } from '@angular/common';
import {
  afterEveryRender,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  output,
  type Signal,
  TemplateRef,
  ViewEncapsulation,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent, merge } from 'rxjs';
import { getWindowWidth } from '#core/platform/platform';
import type { TooltipOptions } from './tooltip-options';
import { tooltipPosition } from './tooltip-position';

export type TooltipContent = string | TemplateRef<unknown> | null | undefined | false;

export interface TooltipData {
  id: string;
  element: Element;
  content: Signal<TooltipContent>;
  context: Signal<object | undefined>;
  options: Signal<TooltipOptions>;
}

/** The floating tooltip itself, which `CustomTooltipDirective` creates. */
@Component({
  selector: 'custom-tooltip',
  imports: [NgTemplateOutlet],
  template: `
    @if (template(); as template) {
      <ng-container *ngTemplateOutlet="template; context: data().context()" />
    } @else {
      {{ lines().text }}
      @if (lines().note) {
        <span class="tooltip-note">{{ lines().note }}</span>
      }
    }
  `,
  styleUrl: './custom-tooltip.component.css',
  // Without encapsulation, the styles also apply to a template's content, which belongs to another component's view.
  encapsulation: ViewEncapsulation.None,
  host: {
    '[id]': 'data().id',
    '[attr.role]': 'isError() ? "alert" : "tooltip"',
    '[class]': 'classes()',
    '[class.tooltip-show]': 'show()',
    '[class.tooltip-danger]': 'isError()',
    '[class.tooltip-shadow]': 'options().shadow',
    '[class.tooltip-light]': 'options().theme === "light"',
    '[style.--tooltip-width]': 'maxWidth()',
    '[style.--tooltip-fade.ms]': 'options()["animation-duration"]',
    '(mouseenter)': 'hasMouseHovering = true',
    '(mouseleave)': 'hasMouseHovering = false; pointerLeft.emit()',
  },
})
export class CustomTooltipComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly data = input.required<TooltipData>();
  readonly show = input(false);
  readonly pointerLeft = output();

  hasMouseHovering = false;

  protected readonly options = computed(() => this.data().options());
  protected readonly isError = computed(() => this.options()['tooltip-type'] === 'error');
  protected readonly classes = computed(
    () => `tooltip tooltip-${this.options().placement} ${this.options()['tooltip-class']}`,
  );
  protected readonly maxWidth = computed(() => {
    const width = this.options()['max-width'];
    return Number(width) ? `${width}px` : width || null;
  });
  protected readonly template = computed(() => {
    const content = this.data().content();
    return content instanceof TemplateRef ? content : null;
  });
  /** The text and, after a "|", the note to show below it. */
  protected readonly lines = computed(() => {
    const [text, ...rest] = String(this.data().content() || '').split('|');
    return { text, note: rest.join('|').trim() };
  });

  constructor() {
    afterEveryRender(() => this.place());
    // Listen in the capture phase, since the `scroll` event of a dialog doesn't bubble.
    merge(...['scroll', 'resize', 'animationend'].map((name) => fromEvent(window, name, { capture: true })))
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.place());
  }

  private place(): void {
    const element = this.data().element.getBoundingClientRect();
    const view = { width: getWindowWidth(), height: window.innerHeight };
    const { left, top } = tooltipPosition(element, this.host.getBoundingClientRect(), view, this.options());
    const isOutOfSight = element.bottom < 0 || element.top > view.height;
    Object.assign(this.host.style, {
      left: `${Math.round(left)}px`,
      top: `${Math.round(top)}px`,
      visibility: isOutOfSight ? 'hidden' : '',
    });
  }
}
