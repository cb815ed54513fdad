import { afterRenderEffect, Component, computed, ElementRef, inject } from '@angular/core';
import { FlowStepWizardBase } from '#library/wizard/flow-step-wizard-base';
import { WizardStepHeaderComponent } from '#library/wizard/wizard-step-header.component';
import type { AddRaceWizardState } from './add-race-state';
import { type AddRaceStep, chainOf, firstChain, stepsAfterRaceType, stepsAfterRunDistance } from './add-race-steps';
import { ConfirmRaceDetailsComponent } from './steps/confirm-race-details.component';
import { EnterCustomRaceDistanceComponent } from './steps/enter-custom-race-distance.component';
import { EnterRaceDetailsComponent } from './steps/enter-race-details.component';
import { SelectRaceDistanceComponent } from './steps/select-race-distance.component';
import { SelectRacePriorityComponent } from './steps/select-race-priority.component';
import { SelectRaceTypeComponent } from './steps/select-race-type.component';
import { SelectRaceComponent } from './steps/select-race.component';

/** The wizard for adding a race. It shows one step at a time; which steps follow depends on the member's choices. */
@Component({
  selector: 'lib-add-race-flow',
  imports: [
    ConfirmRaceDetailsComponent,
    EnterCustomRaceDistanceComponent,
    EnterRaceDetailsComponent,
    SelectRaceComponent,
    SelectRaceDistanceComponent,
    SelectRacePriorityComponent,
    SelectRaceTypeComponent,
    WizardStepHeaderComponent,
  ],
  template: `
    <lib-wizard-step-header
      titleKey="lib.addRace.titleKey"
      [wizardStep]="currentStep()"
      [currentStepIndex]="currentStepIndexForProgressBar()"
      [totalSteps]="loadTotalStepsForProgressBar()"
      [fullyCompleted]="isLastStep()"
      (back)="onBack()"
      (close)="onClose()"
    />
    @let state = inputs.wizardStepState();
    @switch (stepName()) {
      @case ('SELECT_RACE_TYPE') {
        <lib-select-race-type [wizardStepState]="state" (onNext)="onRaceType($event)" />
      }
      @case ('TRIATHLON_SELECT_RACE_DISTANCE') {
        <lib-select-race-distance raceType="tri" [wizardStepState]="state" (onNext)="onNext($event)" />
      }
      @case ('RUN_SELECT_DISTANCE') {
        <lib-select-race-distance raceType="run" [wizardStepState]="state" (onNext)="onRunDistance($event)" />
      }
      @case ('SELECT_EXISING_RACE') {
        <lib-select-race [wizardStepState]="state" (onNext)="onNext($event)" (notListed)="onNotListed($event)" />
      }
      @case ('ENTER_RACE_DETAILS') {
        <lib-enter-race-details [wizardStepState]="state" (onNext)="onNext($event)" />
      }
      @case ('ENTER_CUSTOM_RACE_DISTANCE') {
        <lib-enter-custom-race-distance [wizardStepState]="state" (onNext)="onNext($event)" />
      }
      @case ('SELECT_RACE_PRIORITY') {
        <lib-select-race-priority [wizardStepState]="state" (onNext)="onNext($event)" />
      }
      @case ('CONFIRM') {
        <lib-confirm-race-details [wizardStepState]="state" (startOver)="onStartOver()" />
      }
    }
  `,
  styles: ':host { display: block; }',
})
export class AddRaceFlowComponent extends FlowStepWizardBase<AddRaceWizardState, AddRaceStep> {
  protected readonly stepName = computed(() => this.currentStep()?.componentName);

  constructor() {
    super();
    const member = this.localstorageService;
    this.start(firstChain(member.isRunQor()), { memberId: member.getMemberId() ?? '' });

    // Scroll each new step to its top. The focused button has disappeared with the old step, so focus the dialog.
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterRenderEffect(() => {
      this.stepName();
      host.parentElement?.scrollTo?.(0, 0);
      if (document.activeElement === document.body) host.closest<HTMLElement>('[role=dialog]')?.focus();
    });
  }

  override onNext(state: AddRaceWizardState): void {
    // Keep the first step's choice, so that it is still selected after starting over.
    if (this.currentStepIndex() === 0) this.initialWizardStepState = state;
    super.onNext(state);
  }

  protected onRaceType(state: AddRaceWizardState): void {
    if (this.hasChanged(state, 'raceType')) this.resetFlowFromNextIndex(stepsAfterRaceType(state.raceType!));
    this.onNext(state);
  }

  protected onRunDistance(state: AddRaceWizardState): void {
    if (this.hasChanged(state, 'raceDistanceId'))
      this.resetFlowFromNextIndex(stepsAfterRunDistance(state.raceDistanceId!));
    this.onNext(state);
  }

  protected onNotListed(state: AddRaceWizardState): void {
    this.saveDraftChanges(state);
    this.activateStep({ componentName: 'ENTER_RACE_DETAILS', state });
    if (state.raceType === 'duathlon') this.resetFlowFromNextIndex(chainOf('ENTER_CUSTOM_RACE_DISTANCE'));
  }

  /**
   * Whether the member has changed a choice on which the next steps depend. If not, these steps keep their entries, so
   * they must not be replaced.
   */
  private hasChanged(state: AddRaceWizardState, choice: keyof AddRaceWizardState): boolean {
    return state[choice] !== this.inputs.wizardStepState()[choice];
  }
}
