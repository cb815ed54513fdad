import {
  afterNextRender,
  Component,
  computed,
  type ElementRef,
  inject,
  Injector,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';
import { prefersReducedMotion } from '#core/platform/platform';
import { ThumbsUpComponent } from './thumbs-up.component';
import { TipTextComponent } from './tip-text.component';

/** The title and the text of a tip, both already translated. */
export interface SpeechBubbleConfig {
  title: string;
  /** The text of the tip. May contain HTML, which Angular sanitises. */
  content: string;
  showTip?: boolean | string;
}

type State = 'collapsed' | 'expanded' | 'completed' | 'reminder';

const SPRING = { duration: 500, easing: 'cubic-bezier(0.68, -0.55, 0.27, 1.55)' };

/** A tip that shows only its title until it is opened. "Got it!" closes it, and it can be opened again. */
@Component({
  selector: 'lib-speech-bubble',
  imports: [IconComponent, ThumbsUpComponent, TipTextComponent, TranslatePipe],
  template: `
    <svg class="mark" appIcon="info-circle" [class.is-away]="!folded()" />
    <div #body class="body" aria-live="polite">
      @if (folded()) {
        {{ config().title }}
      } @else {
        <lib-tip-text [content]="config().content" [showTip]="config().showTip" />
      }
    </div>
    <button
      type="button"
      class="pill"
      [attr.aria-expanded]="!folded()"
      [attr.aria-disabled]="state() === 'completed'"
      (click)="press()"
    >
      @if (folded()) {
        <svg class="icon-sm" appIcon="star" />
        {{ (state() === 'collapsed' ? 'animatedTooltip.learnMore' : 'animatedTooltip.remindMe') | translate }}
      } @else {
        <span [class.visually-hidden]="state() === 'completed'">{{ 'animatedTooltip.gotIt' | translate }}</span>
        <lib-thumbs-up [playing]="state() === 'completed'" (finished)="springTo('reminder')" />
      }
    </button>
  `,
  styles: `
    :host {
      display: block;
      margin-top: var(--s3);
      color: var(--text);
      text-align: center;
    }
    .body {
      overflow: hidden;
    }
    .mark {
      position: absolute;
      top: -14px;
      left: calc(50% - 12px);
      border-radius: var(--round);
      background: var(--surface);
      transition: opacity var(--normal);
    }
    .is-away {
      opacity: 0;
    }
    .pill {
      transition: padding 0.3s ease;
    }
    .pill[aria-disabled='true'] {
      padding: 0 2px;
      cursor: default;
    }
  `,
  host: { class: 'bubble' },
})
export class SpeechBubbleComponent {
  private readonly injector = inject(Injector);
  private readonly body = viewChild.required<ElementRef<HTMLElement>>('body');

  readonly config = input<SpeechBubbleConfig>({ title: '', content: '' });

  protected readonly state = signal<State>('collapsed');
  protected readonly folded = computed(() => this.state() === 'collapsed' || this.state() === 'reminder');

  protected press(): void {
    if (this.folded()) this.springTo('expanded');
    else this.state.set('completed');
  }

  protected springTo(state: State): void {
    const body = this.body().nativeElement;
    const from = body.offsetHeight;
    this.state.set(state);
    if (prefersReducedMotion()) return;
    afterNextRender(() => body.animate?.({ height: [`${from}px`, `${body.offsetHeight}px`] }, SPRING), {
      injector: this.injector,
    });
  }
}
