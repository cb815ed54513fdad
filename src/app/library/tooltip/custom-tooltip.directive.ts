import { addAriaReferencedId, removeAriaReferencedId } from '@angular/cdk/a11y';
import { createOverlayRef, type OverlayRef } from '@angular/cdk/overlay';
import { ComponentPortal } from '@angular/cdk/portal';
import {
  type ComponentRef,
  computed,
  DestroyRef,
  Directive,
  effect,
  ElementRef,
  inject,
  Injector,
  input,
  output,
  untracked,
} from '@angular/core';
import { fromEvent, Subscription, timer } from 'rxjs';
import { isIOS, isTouchDevice } from '#core/platform/platform';
import { CustomTooltipComponent, type TooltipContent, type TooltipData } from './custom-tooltip.component';
import { TooltipInputs } from './tooltip-inputs';
import type { TooltipEvent, TooltipOptions } from './tooltip-options';

const OPEN_DELAY_MS = 300;
/** How long the tooltip stays after the pointer has left the element, so that the pointer can move onto the tooltip. */
const LEAVE_DELAY_MS = 100;

interface Tooltip {
  overlay: OverlayRef;
  body: ComponentRef<CustomTooltipComponent>;
  listeners: Subscription;
}

let tooltipCount = 0;

/** Shows a string or a template next to the element: on hover and focus, on a click, on demand, or as an error. */
@Directive({
  selector: '[customTooltip]',
  exportAs: 'customTooltip',
  host: {
    '(mouseenter)': 'onEnter()',
    '(focusin)': 'onEnter()',
    '(mouseleave)': 'onLeave()',
    '(focusout)': 'onLeave()',
    '(click)': 'onClick()',
  },
})
export class CustomTooltipDirective extends TooltipInputs {
  private readonly element = inject<ElementRef<Element>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);

  readonly customTooltip = input<TooltipContent>();
  readonly tooltipContext = input<object>();
  readonly isOpen = input<boolean>();
  readonly events = output<TooltipEvent>();

  private readonly id = `tooltip-${++tooltipCount}`;
  private readonly isError = computed(() => this.settings()['tooltip-type'] === 'error');
  private tooltip?: Tooltip;
  private visible = false;
  /** The scheduled steps, such as the start of a fade. Showing or hiding the tooltip cancels them. */
  private plan = new Subscription();

  constructor() {
    super();
    effect(() => {
      const content = this.customTooltip();
      const isError = this.isError();
      untracked(() => {
        if (isError || !content) this.remove();
        if (isError) this.show();
      });
    });
    effect((onCleanup) => {
      const isOpen = this.isOpen();
      if (isOpen) {
        const opening = setTimeout(() => this.show(), OPEN_DELAY_MS);
        onCleanup(() => clearTimeout(opening));
      } else if (isOpen === false) untracked(() => this.hide());
    });
    inject(DestroyRef).onDestroy(() => this.discard());
  }

  show(): void {
    if (!this.customTooltip()) return;
    const { delay, 'show-delay': showDelay } = this.settings();
    this.dropPlan();
    this.after(this.tooltip || isTouchDevice() ? 0 : delay || showDelay, () => this.fadeIn());
  }

  hide(): void {
    const { 'hide-delay': delay, 'hide-delay-mobile': leastOnTouch } = this.settings();
    this.dropPlan();
    this.after(isTouchDevice() ? Math.max(delay, leastOnTouch) : delay, () => this.fadeOut());
  }

  protected onEnter(): void {
    // Don't react on iOS: the first tap would then only show the tooltip, and not press the element.
    if (this.answersTo('hover') && !isIOS()) this.show();
  }

  protected onLeave(): void {
    if (this.settings().trigger !== 'hover' || isIOS()) return;
    if (!this.tooltip) return this.dropPlan();
    this.after(LEAVE_DELAY_MS, () => this.tooltip?.body.instance.hasMouseHovering || this.hide());
  }

  protected onClick(): void {
    if (!this.answersTo('click')) return;
    this.show();
    const stay = this.settings()['hide-delay'];
    if (stay) this.after(stay, () => this.hide());
  }

  private answersTo(trigger: TooltipOptions['trigger']): boolean {
    const settings = this.settings();
    return settings.trigger === trigger && settings.display && (settings['display-mobile'] || !isTouchDevice());
  }

  private fadeIn(): void {
    if (this.visible) return;
    this.tooltip ??= this.create();
    this.setVisible(true);
    this.after(this.settings()['animation-duration'], () => this.events.emit('shown'));
  }

  private fadeOut(): void {
    if (!this.tooltip) return;
    this.dropPlan();
    if (this.visible) this.setVisible(false);
    this.after(this.settings()['animation-duration'], () => this.remove());
  }

  private setVisible(visible: boolean): void {
    this.visible = visible;
    this.tooltip?.body.setInput('show', visible);
    this.events.emit(visible ? 'show' : 'hide');
  }

  private create(): Tooltip {
    const { id, element, customTooltip: content, tooltipContext: context, settings: options } = this;
    const overlay = createOverlayRef(this.injector);
    const zIndex = options()['z-index'];
    if (zIndex) overlay.overlayElement.style.zIndex = String(zIndex);
    const body = overlay.attach(new ComponentPortal(CustomTooltipComponent));
    body.setInput('data', { id, element, content, context, options } satisfies TooltipData);
    body.instance.pointerLeft.subscribe(() => this.hide());
    addAriaReferencedId(element, 'aria-describedby', id);

    const listeners = new Subscription();
    const first = { capture: true };
    listeners.add(fromEvent(document, 'click', first).subscribe((event) => this.onClickAnywhere(event)));
    listeners.add(fromEvent<KeyboardEvent>(document, 'keydown', first).subscribe((event) => this.onKey(event)));
    return { overlay, body, listeners };
  }

  /**
   * Hides the tooltip at a click outside it. With the trigger "click" and no `hide-delay`, that click does nothing
   * else.
   */
  private onClickAnywhere(event: Event): void {
    const target = event.target as Node;
    if (!this.visible || this.isError() || this.tooltip?.overlay.overlayElement.contains(target)) return;
    const { trigger, 'hide-delay': stay } = this.settings();
    if (trigger === 'click' && !stay) {
      event.preventDefault();
      event.stopPropagation();
    } else if (this.element.contains(target)) return;
    this.fadeOut();
  }

  private onKey(event: KeyboardEvent): void {
    if (!this.visible || this.isError()) return;
    // Escape closes only the tooltip, not the dialog around the element.
    if (event.key === 'Escape') event.preventDefault();
    if (event.key === 'Escape' || (event.key === 'Tab' && this.settings().trigger === 'click')) this.fadeOut();
  }

  private remove(): void {
    const existed = !!this.tooltip;
    this.discard();
    if (existed) this.events.emit('hidden');
  }

  private discard(): void {
    this.dropPlan();
    if (!this.tooltip) return;
    this.tooltip.listeners.unsubscribe();
    this.tooltip.overlay.dispose();
    removeAriaReferencedId(this.element, 'aria-describedby', this.id);
    this.tooltip = undefined;
    this.visible = false;
  }

  private after(milliseconds: number, step: () => unknown): void {
    if (milliseconds) this.plan.add(timer(milliseconds).subscribe(step));
    else step();
  }

  private dropPlan(): void {
    this.plan.unsubscribe();
    this.plan = new Subscription();
  }
}
