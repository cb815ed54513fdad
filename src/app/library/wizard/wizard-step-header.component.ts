import { Component, computed, ElementRef, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { closeOnBack } from '#core/dialogs/layers';
import { IconComponent } from '#core/icons/icon.component';
import { AdaptiveTooltipComponent } from '../tooltip/adaptive-tooltip.component';
import { StepProgressBarComponent } from './step-progress-bar.component';

export interface StepProgressBarDetails {
  /** The name of the step above the progress bar, as a message key. */
  label: string;
  /** The title and the text of the hint beside that name, already translated. `hint` may contain HTML. */
  hintTitle?: string;
  hint?: string;
}

/** The header of a wizard's dialog. The wizard owns the steps, and reacts to `back` and `close`. */
@Component({
  selector: 'lib-wizard-step-header',
  imports: [AdaptiveTooltipComponent, IconComponent, StepProgressBarComponent, TranslatePipe],
  template: `
    <button
      type="button"
      class="btn btn-icon"
      [style.visibility]="currentStepIndex() > 0 ? null : 'hidden'"
      [attr.aria-label]="'action.back' | translate"
      (click)="back.emit()"
    >
      <svg appIcon="arrow-left" />
    </button>
    <h2>{{ titleKey() | translate }}</h2>
    <button type="button" class="btn btn-icon" [attr.aria-label]="'action.close' | translate" (click)="close.emit()">
      <svg appIcon="x" />
    </button>
    @if (stepTitleKey()) {
      <div #titleLine class="step-title">
        <h3>{{ stepTitleKey() | translate }}</h3>
        @if (wizardHeaderHint(); as hint) {
          <lib-adaptive-tooltip
            [containerRectToAdaptTo]="titleLine"
            [hintTitle]="hint.hintTitle | translate"
            [hint]="hint.hint | translate"
          />
        }
      </div>
    }
    @if (!hideProgressbar()) {
      <lib-step-progress-bar
        [label]="details()?.label | translate"
        [hintTitle]="details()?.hintTitle"
        [hint]="details()?.hint"
        [totalSteps]="totalSteps()"
        [currentStep]="currentStepIndex() + 1"
        [fullyCompleted]="fullyCompleted()"
      />
    }
  `,
  styles: `
    :host {
      flex-wrap: wrap;
    }
    .step-title,
    :host > lib-step-progress-bar {
      flex: 1 0 calc(100% - 10px);
      margin: var(--s1) 10px var(--s3) 0;
    }
    .step-title {
      display: flex;
      align-items: center;
      justify-content: center;
      gap: var(--s1);
      text-align: center;
    }
  `,
  host: { class: 'head' },
})
export class WizardStepHeaderComponent {
  /** The visible step. To change its hint, pass a new object: a change inside the old one isn't noticed. */
  readonly wizardStep = input<{ stepProgressBarDetails?: StepProgressBarDetails }>();
  /** The index of the visible step, counted from 0. */
  readonly currentStepIndex = input(0);
  readonly totalSteps = input(1);
  readonly titleKey = input('');
  readonly stepTitleKey = input<string>();
  readonly fullyCompleted = input(false);
  readonly hideProgressbar = input(false);
  /** The hint beside the step's title, as message keys. */
  readonly wizardHeaderHint = input<{ hintTitle: string; hint: string }>();
  readonly back = output();
  readonly close = output();

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    let firstIndex: number | undefined;
    // A step back in the browser also goes back in the wizard. At the step that opened first, it closes the dialog.
    closeOnBack(
      () => this.currentStepIndex() > (firstIndex ??= this.currentStepIndex()),
      () => host.inert || this.back.emit(),
    );
  }

  protected readonly details = computed(() => this.wizardStep()?.stepProgressBarDetails);
}
