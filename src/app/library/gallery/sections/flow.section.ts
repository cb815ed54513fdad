/*
 * Runs a short wizard on top of a shared base class, which supplies the current step, the state
 * and the navigation. The header draws the progress from the base's signals, and the template
 * picks the content by the step's `componentName`. The answer to the first step decides which
 * steps follow.
 */
import { Component } from '@angular/core';
import { FlowStepWizardBase } from '../../wizard/flow-step-wizard-base';
import type { WizardStep } from '../../wizard/wizard-step';
import { WizardStepHeaderComponent } from '../../wizard/wizard-step-header.component';

type Name = 'Kind' | 'Name' | 'Summary';

const step = (name: Name): WizardStep<Name> => ({
  componentName: name,
  show: true,
  isConfirmStep: name === 'Summary',
  stepProgressBarDetails: { label: name },
});

@Component({
  selector: 'lib-flow-section',
  imports: [WizardStepHeaderComponent],
  template: `
    <lib-wizard-step-header
      titleKey="Plan a day"
      [wizardStep]="currentStep()"
      [currentStepIndex]="currentStepIndexForProgressBar()"
      [totalSteps]="loadTotalStepsForProgressBar()"
      [fullyCompleted]="isLastStep()"
      (back)="onBack()"
      (close)="onClose()"
    />
    @let state = inputs.wizardStepState();
    @switch (currentStep()?.componentName) {
      @case ('Kind') {
        <div class="samples">
          <button type="button" class="btn btn-default" (click)="choose('Race')">Race</button>
          <button type="button" class="btn btn-default" (click)="choose('Rest')">Rest</button>
        </div>
      }
      @case ('Name') {
        <span class="input"><input #name aria-label="Name of the race" [value]="state.name ?? ''" /></span>
        <button type="button" class="btn btn-primary" (click)="onNext({ ...state, name: name.value })">Continue</button>
      }
      @case ('Summary') {
        <p>{{ state.kind }} {{ state.name }}</p>
        <button type="button" class="btn btn-default" (click)="onStartOver()">Start over</button>
      }
    }
  `,
  host: { class: 'stack' },
})
export class FlowSection extends FlowStepWizardBase<{ kind?: string; name?: string }, Name> {
  constructor() {
    super();
    // Starts with the longer path, which `choose` shortens if needed.
    this.start([step('Kind'), step('Name'), step('Summary')], {});
  }

  /**
   * The steps after the current one are replaced before moving on, so that `onNext` lands on the
   * new list. 'Race' leads to Name and then Summary, while any other kind goes straight to
   * Summary.
   */
  protected choose(kind: string): void {
    this.resetFlowFromNextIndex(kind === 'Race' ? [step('Name'), step('Summary')] : [step('Summary')]);
    this.onNext({ kind });
  }
}
