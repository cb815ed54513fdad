import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** A spinner that replaces a button's label, in the label's colour, while the action runs. */
@Component({
  selector: 'lib-animated-loader',
  imports: [TranslatePipe],
  template: `
    <svg viewBox="0 0 100 100" role="img" [attr.aria-label]="'dialog.pleaseWait' | translate">
      <circle cx="50" cy="50" r="45" />
    </svg>
  `,
  styles: `
    :host {
      display: flex;
    }
    svg {
      height: 15px;
    }
    circle {
      fill: none;
      stroke: currentColor;
      stroke-width: 10;
      stroke-linecap: round;
      stroke-dasharray: 283;
      transform-origin: center;
      animation: grow 1.5s linear infinite;
    }
    @keyframes grow {
      from {
        stroke-dashoffset: 283;
      }
      to {
        transform: rotate(1turn);
      }
    }
  `,
})
export class AnimatedLoaderComponent {}
