import { Component, computed, DestroyRef, inject, input, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { timer } from 'rxjs';
import { IconComponent } from '#core/icons/icon.component';
import { CustomTooltipDirective } from '../tooltip/custom-tooltip.directive';
import { HintComponent } from '../tooltip/hint.component';
import type { TooltipOptions } from '../tooltip/tooltip-options';
import { type CardIcon, drawingOf } from './card-icon';

export interface CardDisabledState {
  disabled?: boolean;
  hintTitle?: string;
  /** Why the card is disabled. May contain HTML, which Angular sanitises. */
  hint?: string;
}

export interface CardButtonConfig {
  /** `title` and `desc` are message keys, or strings that are already translated. */
  title?: string;
  desc?: string;
  icon?: CardIcon;
  disabledState?: CardDisabledState;
  /** Whether to delay `handleCardClick`, so that the member sees the choice before the wizard moves on. */
  isDelay?: boolean;
  isSelected?: boolean;
}

const DELAY_MS = 300;
const HINT_OVERHANG_PX = 2;

/**
 * A card for one of several choices. Without an `icon`, projected content can take its place. Pressing a disabled card
 * shows why it is disabled.
 */
@Component({
  selector: 'lib-card-button',
  imports: [CustomTooltipDirective, HintComponent, IconComponent, TranslatePipe],
  template: `
    <button
      #card
      type="button"
      class="choice"
      trigger="click"
      offset="10"
      tooltip-class="hv-card-button-hint"
      [class.hv-branding-box-shadow-2px]="selected()"
      [class.is-explained]="showDisabledHint()"
      [attr.aria-pressed]="selected()"
      [attr.aria-disabled]="disabled()"
      [customTooltip]="explains() && hint"
      [options]="hintLimits()"
      (events)="showDisabledHint.set($event === 'show' || $event === 'shown')"
      (click)="onCardClick(card)"
    >
      @if (icon(); as icon) {
        <span class="disc"><svg [appIcon]="icon" /></span>
      }
      <ng-content />
      <span class="main">
        <b>{{ config().title | translate }}</b>
        {{ config().desc | translate }}
      </span>
    </button>
    <ng-template #hint>
      <lib-hint [hintTitle]="config().disabledState?.hintTitle" [hint]="config().disabledState?.hint" />
    </ng-template>
  `,
  styles: `
    :host {
      display: block;
    }
    .main {
      overflow-wrap: anywhere;
    }
    .choice.is-explained {
      box-shadow: inset 0 0 0 2px var(--ink);
    }
  `,
})
export class CardButtonComponent {
  private readonly lifetime = inject(DestroyRef);

  readonly config = input<CardButtonConfig>({});
  /** Emits when the card is chosen. The parent component stores the choice and passes it back in as `isSelected`. */
  readonly handleCardClick = output();

  /** Whether the card was pressed, but `handleCardClick` hasn't emitted yet. */
  private readonly pending = signal(false);

  protected readonly showDisabledHint = signal(false);
  protected readonly hintLimits = signal<Partial<TooltipOptions>>({});
  protected readonly icon = computed(() => drawingOf(this.config().icon));
  protected readonly disabled = computed(() => !!this.config().disabledState?.disabled);
  protected readonly selected = computed(() => !this.disabled() && (this.pending() || !!this.config().isSelected));
  protected readonly explains = computed(() => {
    const { hintTitle, hint } = this.config().disabledState ?? {};
    return this.disabled() && !!(hintTitle || hint);
  });

  protected onCardClick(card: HTMLElement): void {
    if (this.disabled()) this.fitHintTo(card.getBoundingClientRect());
    else if (!this.selected()) this.choose();
  }

  private choose(): void {
    this.pending.set(true);
    timer(this.config().isDelay ? DELAY_MS : 0)
      .pipe(takeUntilDestroyed(this.lifetime))
      .subscribe(() => {
        this.handleCardClick.emit();
        this.pending.set(false);
      });
  }

  private fitHintTo({ left, right, width }: DOMRect): void {
    this.hintLimits.set({
      leftBoundary: left - HINT_OVERHANG_PX,
      rightBoundary: right + HINT_OVERHANG_PX,
      'max-width': width + 2 * HINT_OVERHANG_PX,
    });
  }
}
