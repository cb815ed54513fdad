import { Component, input } from '@angular/core';
import { IconComponent } from '#core/icons/icon.component';

/**
 * A label such as "Verified DOB" beside a row's own label. Its icon shows whether the row's value matches the verified
 * one.
 */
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
