import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** Shows that somebody is typing. */
@Component({
  selector: 'lib-bouncing-dots',
  imports: [TranslatePipe],
  template: `
    <span class="bouncing-dots" [class]="customClass()" role="img" [attr.aria-label]="'dialog.pleaseWait' | translate">
      @for (dot of dots(); track dot) {
        <i></i>
      }
    </span>
  `,
  styles: `
    .bouncing-dots {
      display: flex;
      align-items: center;
      justify-content: space-between;
      height: 20px;
    }
    .bouncing-dots-default-additional-class {
      width: 51px;
    }
    .bouncing-dots-small-additional-class {
      width: 30px;
    }
    i {
      width: 5px;
      height: 5px;
      border-radius: var(--round);
      background: var(--control-line);
      animation: bob 0.5s linear infinite;
    }
    i:nth-child(2) {
      animation-delay: -0.4s;
    }
    i:nth-child(3) {
      animation-delay: -0.3s;
    }
    i:nth-child(4) {
      animation-delay: -0.2s;
    }
    @keyframes bob {
      30% {
        transform: translateY(-4px);
      }
      60% {
        transform: none;
      }
    }
  `,
})
export class BouncingDotsComponent {
  readonly dotCount = input(4);
  readonly customClass = input('bouncing-dots-default-additional-class');

  protected readonly dots = computed(() => Array.from({ length: this.dotCount() }, (_, index) => index));
}
