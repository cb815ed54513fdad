import { Component, computed, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { IconName } from '#core/icons/icon-names';
import { IconComponent } from '#core/icons/icon.component';
import { ViewportService } from '#core/platform/viewport.service';
import { AnimatedLoaderComponent } from '#library/loaders/animated-loader.component';
import { CustomTooltipDirective } from '#library/tooltip/custom-tooltip.directive';
import type { OnboardingState, OnboardingSubsection } from './checklist.records';

const CONTROLS: Record<OnboardingState, { isActive: boolean; isArrow?: boolean; label?: string }> = {
  START: { isActive: true, label: 'onboardActionCard.button.start' },
  UP_NEXT: { isActive: false, label: 'onboardActionCard.button.upNext' },
  VERIFY_EMAIL: { isActive: true },
  OPTIONAL: { isActive: true, isArrow: true },
  OPTIONAL_DISABLED: { isActive: false, isArrow: true },
  COMPLETE: { isActive: false },
};

let cardCount = 0;

/** The card of one checklist entry. It only reports a press of its button; the checklist runs the action. */
@Component({
  selector: 'lib-onboarding-action-block',
  imports: [AnimatedLoaderComponent, CustomTooltipDirective, IconComponent, TranslatePipe],
  templateUrl: './onboarding-action-block.component.html',
  styles: `
    img {
      object-fit: cover;
    }
    .more {
      padding: 0;
      border: 0;
      background: none;
      color: var(--text);
      font: inherit;
      font-weight: 650;
    }
  `,
  host: { class: 'list-item', '[class.is-current]': 'isCurrent()' },
})
export class OnboardingActionBlockComponent {
  protected readonly isMobile = inject(ViewportService).isMobile;

  readonly config = input<Omit<OnboardingSubsection, 'key'> & { key: string }>({
    key: '',
    title: '',
    description: '',
    iconType: 'NUCLEO',
    iconSrc: '',
    state: 'UP_NEXT',
  });
  /** Whether to stop the button's click event from reaching the elements around the card. */
  readonly stopPropagation = input(false);
  readonly actionButtonClicked = output();

  protected readonly titleId = `checklist-entry-${++cardCount}`;
  protected readonly isCurrent = computed(() => ['START', 'VERIFY_EMAIL'].includes(this.config().state));
  protected readonly control = computed(() => CONTROLS[this.config().state]);
  protected readonly icon = computed(() => this.config().iconSrc as IconName | '');
  protected readonly discipline = computed(() => /^(swim|bike|run)QorScore$/.exec(this.config().key)?.[1]);

  protected press(event: Event): void {
    if (this.stopPropagation()) event.stopPropagation();
    if (!this.config().isLoading) this.actionButtonClicked.emit();
  }
}
