import { Component, input } from '@angular/core';
import type { IconName } from './icon-names';

/** An icon: `<svg appIcon="bike" />`. Screen readers ignore it, so the button or text beside it must name it. */
@Component({
  selector: 'svg[appIcon]',
  template: `<svg:use [attr.href]="'#icon-' + appIcon()" />`,
  host: { class: 'icon', 'aria-hidden': 'true' },
})
export class IconComponent {
  readonly appIcon = input.required<IconName>();
}
