import { Component, signal } from '@angular/core';
import { StepProgressBarComponent } from '../../wizard/step-progress-bar.component';
import { WizardStepHeaderComponent } from '../../wizard/wizard-step-header.component';

@Component({
  selector: 'lib-wizard-section',
  imports: [StepProgressBarComponent, WizardStepHeaderComponent],
  template: `
    <lib-wizard-step-header
      titleKey="Add Race"
      [wizardStep]="step"
      [totalSteps]="4"
      [currentStepIndex]="index()"
      (back)="index.set(index() - 1)"
      (close)="index.set(2)"
    />
    <lib-wizard-step-header
      titleKey="Add Threshold"
      stepTitleKey="Environment details"
      [wizardHeaderHint]="{ hintTitle: 'Why it matters', hint: 'Heat and altitude slow everybody down.' }"
      [hideProgressbar]="true"
    />
    <lib-step-progress-bar label="Confirmation" [currentStep]="4" [fullyCompleted]="true" />
    <lib-step-progress-bar [totalSteps]="6" [showCount]="false" />
  `,
  host: { class: 'stack' },
})
export class WizardSection {
  protected readonly index = signal(2);
  protected readonly step = {
    stepProgressBarDetails: {
      label: 'Race Priority',
      hintTitle: 'Priorities',
      hint: 'Only an <b>A race</b> has a taper.',
    },
  };
}
