import { Component, computed, ElementRef, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AdaptiveTooltipComponent } from '../tooltip/adaptive-tooltip.component';

@Component({
  selector: 'lib-step-progress-bar',
  imports: [AdaptiveTooltipComponent, TranslatePipe],
  template: `
    <span class="name">
      {{ label() }}
      @if (hintTitle() || hint()) {
        <lib-adaptive-tooltip [containerRectToAdaptTo]="host" [hintTitle]="hintTitle()" [hint]="hint()" />
      }
    </span>
    @if (showCount()) {
      <span aria-hidden="true">{{ currentStep() }}/{{ totalSteps() }}</span>
    }
    <span class="visually-hidden" role="status">
      {{ 'wizard.stepOf' | translate: { step: currentStep(), total: totalSteps() } }}
    </span>
    <ol aria-hidden="true">
      @for (bar of bars(); track $index) {
        <li [class]="bar"></li>
      }
    </ol>
  `,
  styles: `
    :host {
      user-select: none;
    }
    .name {
      display: flex;
      flex: 1;
      align-items: center;
      gap: var(--s1);
    }
  `,
  host: { class: 'steps' },
})
export class StepProgressBarComponent {
  protected readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** `label`, `hintTitle` and `hint` are already translated. `hint` may contain HTML, which Angular sanitises. */
  readonly label = input<string>();
  readonly hintTitle = input<string>();
  readonly hint = input<string>();
  readonly totalSteps = input(4);
  /** The number of the current step, counted from 1. */
  readonly currentStep = input(1);
  readonly showCount = input(true);
  readonly fullyCompleted = input(false);

  protected readonly bars = computed(() =>
    Array.from({ length: this.totalSteps() }, (_, index) => `step-progress__bar__step-${this.stateOf(index + 1)}`),
  );

  private stateOf(step: number): string {
    if (this.fullyCompleted()) return 'fully-completed';
    if (step > this.currentStep()) return 'unseen';
    return step === this.currentStep() ? 'current' : 'completed hv-btn-branding-background-color';
  }
}
