import { Component, input } from '@angular/core';
import { IconComponent } from '#core/icons/icon.component';
import { SwitchDirective } from './switch.directive';

@Component({
  selector: 'lib-segmented-control-toggle',
  imports: [IconComponent],
  host: { class: 'segmented', '[class]': '"segmented-control-toggle__" + (size() ?? "default")' },
  templateUrl: './switch.html',
  styleUrl: './switch.css',
  styles: `
    :host(.segmented-control-toggle__small) {
      max-width: 290px;
    }
    :host(.segmented-control-toggle__xs) {
      max-width: 226px;
    }
    :host(.segmented-control-toggle__responsive) {
      margin-inline: auto;
    }
  `,
})
export class SegmentedControlToggleComponent<Value> extends SwitchDirective<Value> {
  readonly size = input<'small' | 'xs' | 'responsive'>();

  protected readonly activeClass = 'segmented-control-toggle__item-btn_active';
}
