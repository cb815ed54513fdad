import { Component, input } from '@angular/core';
import { IconComponent } from '#core/icons/icon.component';

/** A label for a row's verified value, with an icon that shows whether the row's own value matches it. */
@Component({
  selector: 'app-verified-mark',
  imports: [IconComponent],
  template: `/&nbsp;{{ label() }}
    <svg class="icon-sm" [class.differs]="!matches()" [appIcon]="matches() ? 'circle-check' : 'alert-circle'" />`,
  styles: `
    svg {
      display: inline-block;
      color: var(--success);
      vertical-align: -3px;
    }
    .differs {
      color: var(--danger);
    }
  `,
})
export class VerifiedMarkComponent {
  readonly label = input.required<string>();
  readonly matches = input(true);
}
