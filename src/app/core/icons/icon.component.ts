import { Component, input } from '@angular/core';
import type { IconName } from './icon-names';

/** `<svg appIcon="bike" />`. Decoration: the button or text beside it carries the name. */
@Component({
  selector: 'svg[appIcon]',
  template: `<svg:use [attr.href]="'#icon-' + appIcon()" />`,
  host: { class: 'icon', 'aria-hidden': 'true' },
})
export class IconComponent {
  readonly appIcon = input.required<IconName>();
}
