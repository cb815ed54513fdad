import { Component, computed, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';
import { isTouchDevice } from '#core/platform/platform';
import { CustomTooltipDirective } from './custom-tooltip.directive';
import { HintComponent } from './hint.component';
import type { TooltipOptions, TooltipPlacement } from './tooltip-options';

type Bounds = Partial<Pick<DOMRect, 'left' | 'right' | 'width'>>;

const USUAL_WIDTH = 200;

/** A question mark that shows a hint. The hint stays inside a container, such as a card or a dialog. */
@Component({
  selector: 'lib-adaptive-tooltip',
  imports: [CustomTooltipDirective, HintComponent, IconComponent, TranslatePipe],
  template: `
    @if (containerRectToAdaptTo()) {
      <button
        type="button"
        tooltip-class="step-progress-hint"
        [attr.aria-label]="hintTitle() || ('tooltip.moreInformation' | translate)"
        [customTooltip]="content"
        [placement]="placement()"
        [trigger]="trigger"
        [options]="limits()"
        (pointerenter)="measure()"
        (focus)="measure()"
      >
        <svg [appIcon]="icon()" />
      </button>
    }
    <ng-template #content><lib-hint [hintTitle]="hintTitle()" [hint]="hint()" /></ng-template>
  `,
  styles: `
    :host {
      display: inline-flex;
      vertical-align: middle;
    }
    button {
      position: relative;
      padding: 0;
      border: 0;
      border-radius: var(--round);
      background: none;
      color: var(--text-muted);
    }
    /* Room for a finger that does not show in the line. */
    button::after {
      content: '';
      position: absolute;
      inset: -12px;
    }
    .icon {
      width: 20px;
      height: 20px;
    }
  `,
})
export class AdaptiveTooltipComponent {
  /**
   * The container inside which the hint stays: an element, which is measured when the hint opens, or its bounds.
   * Without a container, the button with the icon isn't shown.
   */
  readonly containerRectToAdaptTo = input<Element | Bounds | null>();
  readonly hintTitle = input<string>();
  /** The text of the hint. May contain HTML, which Angular sanitises. */
  readonly hint = input<string>();
  /** The name or the path of an icon. If it contains "info", an "i" is shown, otherwise a question mark. */
  readonly iconSrc = input('');
  readonly placement = input<TooltipPlacement>('bottom');

  protected readonly trigger = isTouchDevice() ? 'click' : 'hover';
  protected readonly icon = computed(() => (this.iconSrc().includes('info') ? 'info-circle' : 'help'));
  protected readonly limits = signal<Partial<TooltipOptions>>({});

  protected measure(): void {
    const container = this.containerRectToAdaptTo();
    const { left, right, width } = container instanceof Element ? container.getBoundingClientRect() : (container ?? {});
    this.limits.set({ leftBoundary: left, rightBoundary: right, 'max-width': width || USUAL_WIDTH });
  }
}
