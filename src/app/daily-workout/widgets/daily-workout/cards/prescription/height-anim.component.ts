import {
  afterNextRender,
  Component,
  ElementRef,
  inject,
  Injector,
  input,
  type OnChanges,
  type SimpleChanges,
} from '@angular/core';
import { prefersReducedMotion } from '#core/platform/platform';

const GROW = { duration: 300, easing: 'cubic-bezier(1, -0.32, 0.89, 0.55)' };

/** Animates its height when the content changes. `trigger` must change together with the content. */
@Component({
  selector: 'app-height-anim',
  template: '<ng-content />',
  styles: `
    :host {
      display: block;
      overflow: clip;
      overflow-clip-margin: var(--s1);
    }
  `,
})
export class HeightAnimComponent implements OnChanges {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);

  readonly trigger = input<unknown>();

  ngOnChanges({ trigger }: SimpleChanges): void {
    if (trigger?.firstChange || prefersReducedMotion()) return;
    const { element, injector } = this;
    const start = element.clientHeight;
    afterNextRender(() => element.animate?.({ height: [`${start}px`, `${element.clientHeight}px`] }, GROW), {
      injector,
    });
  }
}
