import { computed, Directive, inject, input, output, signal } from '@angular/core';
import { LocalstorageService } from '#core/session/localstorage.service';
import { isEqual } from './is-equal';
import type { WizardStep } from './wizard-step';
import type { StepProgressBarDetails } from './wizard-step-header.component';

/**
 * What every dialog of several steps shares: the list of steps, the place in it, and what each step handed on. A flow
 * extends it, calls `start` once, and draws the header and the step named by `currentStep()`.
 */
@Directive()
export abstract class FlowStepWizardBase<State extends object, Name extends string = string> {
  protected readonly localstorageService = inject(LocalstorageService);

  /** The flow edits a stored item: its steps share one state, and keep no drafts. */
  readonly isEdit = input(false);
  readonly close = output();
  readonly success = output();

  protected initialSteps: WizardStep<Name>[] = [];
  protected initialWizardStepState = {} as State;
  protected sharedEditModeState: State | null = null;
  /** The drafts: what the step at each index handed on. */
  protected stepsAndWizardStateArray: (State | undefined)[] = [];

  readonly localSteps = signal<WizardStep<Name>[]>([]);
  readonly currentStepIndex = signal(0);
  /** What the step on screen starts from: a copy, never a draft itself. */
  readonly inputs = { wizardStepState: signal({} as State) };

  private readonly entry = computed(() => this.localSteps().at(this.currentStepIndex()));

  /** The record on screen: the list's entry, or the sub-step that has taken its place. */
  readonly currentStep = computed(() => {
    const entry = this.entry();
    return (entry?.show ? entry : entry?.steps?.find(({ show }) => show)) ?? entry;
  });
  readonly currentStepIndexForProgressBar = computed(
    () => this.currentStepIndex() - (this.entry()?.isConfirmStep ? 1 : 0),
  );
  readonly loadTotalStepsForProgressBar = computed(() => this.localSteps().filter((s) => !s.isConfirmStep).length);
  readonly isLastStep = computed(() => this.currentStepIndex() === this.localSteps().length - 1);

  protected start(steps: WizardStep<Name>[], state: State, index = 0): void {
    this.initialSteps = steps;
    this.initialWizardStepState = this.sharedEditModeState = state;
    this.localSteps.set(steps);
    this.goTo(index, state);
  }

  loadComponent(state?: State | null): void {
    this.inputs.wizardStepState.set({ ...state } as State);
  }

  /** A changed result restarts the later steps, unless the option is off. Otherwise they come back as they were left. */
  onNext(state: State, { clearNextStepValuesOnCurrentStepStateChanges = true } = {}): void {
    const index = this.currentStepIndex();
    const drafts = this.stepsAndWizardStateArray;
    if (this.isEdit()) {
      this.sharedEditModeState = state;
      return this.goTo(this.isLastStep() ? index : index + 1, state);
    }

    if (!isEqual(state, drafts[index])) {
      this.saveDraftChanges(state);
      if (clearNextStepValuesOnCurrentStepStateChanges) drafts.length = index + 1;
    }
    if (!this.isLastStep()) this.goTo(index + 1, { ...state, ...drafts[index + 1] });
  }

  onBack(): void {
    const index = this.currentStepIndex() - 1;
    if (index >= 0) this.goTo(index, this.isEdit() ? this.sharedEditModeState : this.stepsAndWizardStateArray[index]);
  }

  saveDraftChanges(state: State): void {
    this.stepsAndWizardStateArray[this.currentStepIndex()] = { ...state };
  }

  /** A step that chooses a branch calls this just before `onNext`. */
  resetFlowFromNextIndex(steps: WizardStep<Name>[]): void {
    this.localSteps.update((all) => [...all.slice(0, this.currentStepIndex() + 1), ...steps]);
  }

  /** Shows the step at this place or one of its sub-steps. The choice holds when the member comes back here. */
  activateStep({ componentName, state }: { componentName: Name; state: State }): void {
    const mark = (step: WizardStep<Name>) => ({ ...step, show: step.componentName === componentName });
    this.updateEntry((entry) => ({ ...mark(entry), steps: entry.steps?.map(mark) }));
    this.loadComponent(state);
  }

  /** The steps and the drafts stay. */
  onStartOver(): void {
    this.goTo(0, this.initialWizardStepState);
  }

  stepProgressBarOnHintChange(details: Partial<StepProgressBarDetails>): void {
    const before = this.currentStep()?.stepProgressBarDetails;
    this.updateCurrentStep({ stepProgressBarDetails: { label: '', ...before, ...details } });
  }

  /** Changes the record on screen, such as its title. */
  updateCurrentStep(changes: Partial<WizardStep<Name>>): void {
    const current = this.currentStep();
    const change = (step: WizardStep<Name>) => (step === current ? { ...step, ...changes } : step);
    this.updateEntry((entry) => (entry === current ? change(entry) : { ...entry, steps: entry.steps?.map(change) }));
  }

  onClose(): void {
    this.close.emit();
  }

  onSuccess(): void {
    this.success.emit();
  }

  private goTo(index: number, state?: State | null): void {
    this.currentStepIndex.set(index);
    this.loadComponent(state);
  }

  private updateEntry(change: (entry: WizardStep<Name>) => WizardStep<Name>): void {
    this.localSteps.update((all) =>
      all.map((step, index) => (index === this.currentStepIndex() ? change(step) : step)),
    );
  }
}
