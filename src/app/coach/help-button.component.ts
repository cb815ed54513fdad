import { Component, inject, input } from '@angular/core';
import type { IconName } from '#core/icons/icon-names';
import { IconComponent } from '#core/icons/icon.component';
import { isTouchDevice } from '#core/platform/platform';
import { ViewportService } from '#core/platform/viewport.service';
import { CustomTooltipDirective } from '#library/tooltip/custom-tooltip.directive';
import type { TooltipPlacement } from '#library/tooltip/tooltip-options';

/** An icon that explains the element before it, on a tap or while the mouse is over the icon. */
@Component({
  selector: 'app-help-button',
  imports: [CustomTooltipDirective, IconComponent],
  template: `
    <button
      type="button"
      class="btn btn-help"
      max-width="260"
      [attr.aria-label]="text()"
      [customTooltip]="plainText"
      [placement]="placement()"
      [trigger]="viewport.isMobile() || hasTouch ? 'click' : 'hover'"
    >
      <svg [appIcon]="icon()" />
    </button>
    <ng-template #plainText>{{ text() }}</ng-template>
  `,
})
export class HelpButtonComponent {
  readonly text = input.required<string>();
  readonly icon = input<IconName>('help');
  readonly placement = input<TooltipPlacement>('top');

  protected readonly viewport = inject(ViewportService);
  protected readonly hasTouch = isTouchDevice();
}
