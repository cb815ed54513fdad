import {
  afterNextRender,
  Component,
  DestroyRef,
  effect,
  type ElementRef,
  inject,
  input,
  viewChild,
} from '@angular/core';
import type { AnimationItem } from 'lottie-web';
import { prefersReducedMotion } from '#core/platform/platform';

/**
 * The mascot Qorrie, which sparkles and glows while the next message is awaited. If the animation can't play, a picture
 * is shown.
 */
@Component({
  selector: 'lib-qorrie-animated-svg',
  template: `
    <img src="assets/img/qorrie-ai-2x.png" alt="" />
    <span #stage></span>
  `,
  styles: `
    :host {
      position: relative;
    }
    img,
    span {
      position: absolute;
      display: flex;
      width: 100%;
      height: 100%;
    }
    @media (prefers-reduced-motion: no-preference) {
      :host(.is-glowing) {
        animation: glow 0.8s ease-in-out infinite alternate;
      }
    }
    @keyframes glow {
      from {
        filter: drop-shadow(0 0 1px #ffd27a) drop-shadow(0 0 2px #ffa80066);
      }
      to {
        filter: drop-shadow(0 0 2px #ffd27a) drop-shadow(0 0 5px #ffa800);
      }
    }
  `,
  host: { class: 'mascot', role: 'img', 'aria-label': 'Qorrie', '[class.is-glowing]': 'runAnimation()' },
})
export class QorrieAnimatedSvgComponent {
  private readonly lifetime = inject(DestroyRef);
  private readonly stage = viewChild.required<ElementRef<HTMLElement>>('stage');

  readonly runAnimation = input(true);
  readonly path = input('assets/animations/qorrie-animation.json');

  private player?: AnimationItem;

  constructor() {
    afterNextRender(() => {
      if (!prefersReducedMotion()) this.load().catch((failure) => console.warn(String(failure)));
    });
    // The animation starts automatically once it has loaded. After that, it follows changes to the input.
    effect(() => (this.runAnimation() ? this.player?.play() : this.player?.pause()));
  }

  private async load(): Promise<void> {
    const { default: lottie } = await import('lottie-web/build/player/lottie_light');
    if (this.lifetime.destroyed) return;
    const container = this.stage().nativeElement;
    this.player = lottie.loadAnimation({ container, path: this.path(), loop: true, autoplay: true });
    this.lifetime.onDestroy(() => this.player?.destroy());
  }
}
