import { Component } from '@angular/core';

// prettier-ignore
const STEPS = [[1, 12], [2, 12], [3, 10], [1, 5], [4, 10], [1, 5], [5, 9], [1, 5], [6, 6], [1, 5], [3, 9], [2, 12]];

/**
 * The decorative workout profile at the bottom of a reward's pop-up. It has the colour `--feast` if that is set.
 * Otherwise, each bar has the colour of its zone.
 */
@Component({
  selector: 'app-feast-profile',
  template: `
    @for (step of steps; track $index) {
      <i [class]="'z' + step[0]" [style.width.%]="step[1]" [style.--order]="$index"></i>
    }
  `,
  styles: `
    :host {
      flex: none;
    }
    :host > i {
      background: var(--feast, var(--c));
      transform-origin: bottom;
      animation: grow var(--slow) calc(var(--order) * var(--fast) / 3) var(--ease) both;
    }
    @keyframes grow {
      from {
        transform: scaleY(0);
      }
    }
  `,
  host: { class: 'profile', 'aria-hidden': 'true' },
})
export class FeastProfileComponent {
  protected readonly steps = STEPS;
}
