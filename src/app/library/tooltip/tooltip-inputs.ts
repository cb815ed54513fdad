/* eslint-disable @angular-eslint/no-input-rename -- the options have hyphens in their names */
import { computed, Directive, input, numberAttribute } from '@angular/core';
import { type TooltipOptions, withDefaults } from './tooltip-options';

type Option<Name extends keyof TooltipOptions> = TooltipOptions[Name] | undefined;

/** Provides each option of a tooltip as a separate input. */
@Directive()
export abstract class TooltipInputs {
  /** Several options at once. The separate inputs take precedence. */
  readonly options = input<Partial<TooltipOptions>>();

  readonly placement = input<Option<'placement'>>();
  readonly delay = input(0, { transform: numberAttribute });
  readonly showDelay = input(0, { alias: 'show-delay', transform: numberAttribute });
  readonly hideDelay = input(0, { alias: 'hide-delay', transform: numberAttribute });
  readonly hideDelayMobile = input(0, { alias: 'hide-delay-mobile', transform: numberAttribute });
  readonly zIndex = input(0, { alias: 'z-index', transform: numberAttribute });
  readonly animationDuration = input(0, { alias: 'animation-duration', transform: numberAttribute });
  readonly trigger = input<Option<'trigger'>>();
  readonly tooltipClass = input('', { alias: 'tooltip-class' });
  readonly display = input<boolean>();
  readonly displayMobile = input<Option<'display-mobile'>>(undefined, { alias: 'display-mobile' });
  readonly shadow = input<boolean>();
  readonly theme = input<Option<'theme'>>();
  readonly offset = input(0, { transform: numberAttribute });
  readonly offsetX = input(0, { transform: numberAttribute });
  readonly maxWidth = input<Option<'max-width'>>(undefined, { alias: 'max-width' });
  readonly tooltipType = input<Option<'tooltip-type'>>(undefined, { alias: 'tooltip-type' });
  readonly leftBoundary = input<number>();
  readonly rightBoundary = input<number>();

  protected readonly settings = computed(() =>
    withDefaults(this.options(), {
      placement: this.placement(),
      delay: this.delay(),
      'show-delay': this.showDelay(),
      'hide-delay': this.hideDelay(),
      'hide-delay-mobile': this.hideDelayMobile(),
      'z-index': this.zIndex(),
      'animation-duration': this.animationDuration(),
      trigger: this.trigger(),
      'tooltip-class': this.tooltipClass(),
      display: this.display(),
      'display-mobile': this.displayMobile(),
      shadow: this.shadow(),
      theme: this.theme(),
      offset: this.offset(),
      offsetX: this.offsetX(),
      'max-width': this.maxWidth(),
      'tooltip-type': this.tooltipType(),
      leftBoundary: this.leftBoundary(),
      rightBoundary: this.rightBoundary(),
    }),
  );
}
