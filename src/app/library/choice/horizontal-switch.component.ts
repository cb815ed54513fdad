import { booleanAttribute, Component, input } from '@angular/core';
import { IconComponent } from '#core/icons/icon.component';
import { SwitchDirective } from './switch.directive';

/**
 * A switch as wide as its container. It looks like the design kit's `segmented` or, with `underscoreStyle`, its `tabs`.
 */
@Component({
  selector: 'lib-horizontal-switch',
  imports: [IconComponent],
  host: { '[class]': 'underscoreStyle() ? "tabs" : "segmented"' },
  templateUrl: './switch.html',
  styleUrl: './switch.css',
  styles: `
    :host {
      max-width: none;
    }
  `,
})
export class HorizontalSwitchComponent<Value> extends SwitchDirective<Value> {
  readonly underscoreStyle = input(false, { transform: booleanAttribute });

  protected readonly activeClass = 'horizontal-switch__item-btn_active';
}
