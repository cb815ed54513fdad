/*
 * Plays shared animation classes on demand. One flag folds a block that stays in the page and, at
 * the same time, inserts or removes elements that animate on entering and leaving.
 */
import { Component, signal } from '@angular/core';

@Component({
  selector: 'lib-animations-section',
  template: `
    <div class="samples">
      <button type="button" class="btn btn-default" [attr.aria-expanded]="open()" (click)="open.set(!open())">
        Fold and fade
      </button>
      <button type="button" class="btn btn-default" (click)="slide.set('left')">Slide left</button>
      <button type="button" class="btn btn-default" (click)="slide.set('right')">Slide right</button>
    </div>
    <p class="notice is-success ngSlideSlow" [attr.data-slide]="slide()" (animationend)="slide.set('')">ngSlideSlow</p>
    <div class="expandHeight" [class.collapsed]="!open()">
      <div><p class="notice is-success">expandHeight</p></div>
    </div>
    @if (open()) {
      <div animate.enter="ngIfExpandHeight"><p class="notice is-success">ngIfExpandHeight</p></div>
      <p class="notice is-success" animate.enter="ngIfFadeIn" animate.leave="ngIfFadeOut">ngIfFadeIn, ngIfFadeOut</p>
    }
  `,
  styles: ':host { overflow-x: clip; overflow-clip-margin: var(--s1); }',
  host: { class: 'stack' },
})
export class AnimationsSection {
  protected readonly open = signal(false);
  /**
   * Direction of the running slide, empty at rest. Clearing it on `animationend` lets the same
   * button play again: setting 'left' on a signal that already holds 'left' would change nothing.
   */
  protected readonly slide = signal('');
}
