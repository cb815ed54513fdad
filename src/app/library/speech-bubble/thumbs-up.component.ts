import {
  Component,
  DestroyRef,
  effect,
  type ElementRef,
  inject,
  input,
  output,
  untracked,
  viewChild,
} from '@angular/core';
import type { AnimationItem } from 'lottie-web';
import { IconComponent } from '#core/icons/icon.component';
import { prefersReducedMotion } from '#core/platform/platform';

const SPEED = 1.5;

/** A thumbs-up icon that can play its animation once. If the animation can't play, `finished` emits immediately. */
@Component({
  selector: 'lib-thumbs-up',
  imports: [IconComponent],
  template: `
    <svg class="icon-sm" appIcon="thumb-up" [style.display]="playing() ? 'none' : null" />
    <span #stage [hidden]="!playing()"></span>
  `,
  styles: `
    :host,
    span {
      display: flex;
    }
    span {
      width: 24px;
      height: 24px;
    }
  `,
  host: { 'aria-hidden': 'true' },
})
export class ThumbsUpComponent {
  private readonly lifetime = inject(DestroyRef);
  private readonly stage = viewChild.required<ElementRef<HTMLElement>>('stage');

  readonly playing = input(false);
  readonly finished = output();

  private player?: AnimationItem;

  constructor() {
    this.load().catch((failure) => console.warn(String(failure)));
    effect(() => this.playing() && untracked(() => this.play()));
  }

  private async load(): Promise<void> {
    const { default: lottie } = await import('lottie-web/build/player/lottie_light');
    if (this.lifetime.destroyed) return;
    const player = lottie.loadAnimation({
      container: this.stage().nativeElement,
      path: 'assets/animations/thumbs-up.json',
      autoplay: false,
      loop: false,
    });
    player.setSpeed(SPEED);
    player.addEventListener('complete', () => this.finished.emit());
    this.lifetime.onDestroy(() => player.destroy());
    this.player = player;
  }

  private play(): void {
    if (this.player?.isLoaded && !prefersReducedMotion()) this.player.play();
    else this.finished.emit();
  }
}
