import { afterNextRender, Component, type ElementRef, inject, Injector, input, signal, viewChild } from '@angular/core';
import { IconComponent } from '#core/icons/icon.component';
import { TipBubbleComponent } from '../speech-bubble/tip-bubble.component';
import { TipTextComponent } from '../speech-bubble/tip-text.component';

export interface AnimatedToolTipConfig {
  btnText: string;
  showTip?: boolean;
  /**
   * The text of the tip is `htmlContent` or, without that, `content`. Both may contain HTML, which Angular sanitises.
   */
  htmlContent?: string;
  content?: string;
}

/** Projected content with a button below it that expands a tip. */
@Component({
  selector: 'lib-animated-tool-tip',
  imports: [TipBubbleComponent, IconComponent, TipTextComponent],
  template: `
    <ng-content />
    @if (!toggle()) {
      <button #opener type="button" class="pill opener" aria-expanded="false" (click)="unfold(true)">
        <svg class="icon-sm" appIcon="star" />{{ config().btnText }}
      </button>
    }
    <div class="expandHeight" [class.collapsed]="!toggle()" [inert]="!toggle()">
      <div>
        <i class="connector"></i>
        <lib-tip-bubble (gotIt)="unfold(false)">
          <lib-tip-text [content]="config().htmlContent || config().content" [showTip]="config().showTip" />
        </lib-tip-bubble>
      </div>
    </div>
  `,
  styleUrl: './connector.css',
  styles: `
    :host {
      display: block;
    }
    .opener {
      display: flex;
      max-width: 100%;
      height: auto;
      min-height: 32px;
      margin: var(--s2) auto;
      white-space: normal;
    }
    .expandHeight {
      transition-duration: 800ms;
      transition-timing-function: ease-in-out;
    }
    /* Inert already; were it invisible too, its button could not take the focus as it opens. */
    .expandHeight.collapsed {
      visibility: visible;
      transition-duration: 300ms;
    }
  `,
})
export class AnimatedToolTipComponent {
  private readonly injector = inject(Injector);
  private readonly opener = viewChild<ElementRef<HTMLElement>>('opener');
  private readonly bubble = viewChild.required(TipBubbleComponent);

  readonly config = input<AnimatedToolTipConfig>({ btnText: '' });
  readonly toggle = signal(false);

  /** Opens or closes the tip. The pressed button disappears, so the focus moves to the other one. */
  protected unfold(open: boolean): void {
    this.toggle.set(open);
    const focus = () => (open ? this.bubble() : this.opener()?.nativeElement)?.focus();
    afterNextRender(focus, { injector: this.injector });
  }
}
