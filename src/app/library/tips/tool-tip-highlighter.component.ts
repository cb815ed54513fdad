import { Component, ElementRef, inject, input, linkedSignal, model, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { fromEvent } from 'rxjs';
import { TipBubbleComponent } from '../speech-bubble/tip-bubble.component';

export interface ToolTipHighlighterConfig {
  /** The text of the tip, as a message key. */
  content: string;
  position?: 'top' | 'bottom';
  class?: string;
  translationArgs?: Record<string, unknown>;
}

/** If there is less room than this above the content, the tip opens below it. */
const ROOM_ABOVE_PX = 170;

/**
 * Shows a tip at its content when the member clicks the content. To work with the keyboard, the content needs a button.
 */
@Component({
  selector: 'lib-tool-tip-highlighter',
  imports: [TipBubbleComponent, TranslatePipe],
  template: `
    <ng-content />
    <div #card role="status">
      @if (toggle()) {
        <div class="pointer open" [class.bottom]="position() === 'bottom'">
          <i class="connector"></i>
          <lib-tip-bubble (gotIt)="close()">
            <p>{{ config().content | translate: config().translationArgs }}</p>
          </lib-tip-bubble>
        </div>
      }
    </div>
  `,
  styleUrls: ['./connector.css', './tool-tip-highlighter.component.css'],
  host: {
    '[class]': 'config().class ?? ""',
    '(click)': 'onClick($event)',
    '(keydown.escape)': 'onEscape($event)',
  },
})
export class ToolTipHighlighterComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly card = viewChild.required<ElementRef<HTMLElement>>('card');

  readonly config = input<ToolTipHighlighterConfig>({ content: '' });
  /** Whether the tip is open. */
  readonly toggle = model(false);

  protected readonly position = linkedSignal(() => this.config().position ?? 'top');

  constructor() {
    // Close the tip at a click outside it. Listen in the capture phase, since other highlighters stop the propagation
    // of their clicks.
    fromEvent(document, 'click', { capture: true })
      .pipe(takeUntilDestroyed())
      .subscribe(({ target }) => this.host.contains(target as Node) || this.toggle.set(false));
  }

  protected onClick(event: Event): void {
    event.stopPropagation();
    if (event.composedPath().includes(this.card().nativeElement)) return;
    this.toggle.update((open) => !open);
    this.position.set(this.host.getBoundingClientRect().top < ROOM_ABOVE_PX ? 'bottom' : 'top');
  }

  protected onEscape(event: Event): void {
    if (!this.toggle()) return;
    event.preventDefault();
    this.close();
  }

  protected close(): void {
    this.toggle.set(false);
    this.host.querySelector<HTMLElement>('button, a[href], [tabindex]')?.focus();
  }
}
