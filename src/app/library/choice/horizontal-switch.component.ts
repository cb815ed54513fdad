import { booleanAttribute, Component, input } from '@angular/core';
import { IconComponent } from '#core/icons/icon.component';
import { SwitchDirective } from './switch.directive';

/** As wide as its place: the kit's `segmented`, or its `tabs` in the underscore style. */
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
