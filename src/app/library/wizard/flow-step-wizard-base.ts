import { computed, Directive, inject, input, output, signal } from '@angular/core';
import { LocalstorageService } from '#core/session/localstorage.service';
import { isEqual } from './is-equal';
import type { WizardStep } from './wizard-step';
import type { StepProgressBarDetails } from './wizard-step-header.component';

/**
 * The base of a dialog with several steps. It holds the list of steps, the current position and the result of each
 * step. A flow extends it, calls `start` once, and shows the header and the step named by `currentStep()`.
 */
@Directive()
export abstract class FlowStepWizardBase<State extends object, Name extends string = string> {
  protected readonly localstorageService = inject(LocalstorageService);

  /**
   * Whether the flow edits a stored item. Its steps then share one state, instead of each keeping a draft of its own.
   */
  readonly isEdit = input(false);
  readonly close = output();
  readonly success = output();

  protected initialSteps: WizardStep<Name>[] = [];
  protected initialWizardStepState = {} as State;
  protected sharedEditModeState: State | null = null;
  /** The drafts: the result of each step, at the step's index. */
  protected stepsAndWizardStateArray: (State | undefined)[] = [];

  readonly localSteps = signal<WizardStep<Name>[]>([]);
  readonly currentStepIndex = signal(0);
  /** The state with which the visible step starts. It is a copy, not the draft itself. */
  readonly inputs = { wizardStepState: signal({} as State) };

  private readonly entry = computed(() => this.localSteps().at(this.currentStepIndex()));

  /** The visible step: the current entry of the list or, if that is hidden, its visible sub-step. */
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

  /**
   * Shows the next step. If the current step's result has changed, the drafts of all later steps are discarded, unless
   * the option is false.
   */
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

  /** Replaces all steps after the current one. A step that chooses a branch calls this just before `onNext`. */
  resetFlowFromNextIndex(steps: WizardStep<Name>[]): void {
    this.localSteps.update((all) => [...all.slice(0, this.currentStepIndex() + 1), ...steps]);
  }

  /**
   * Shows either the current entry itself or one of its sub-steps. The choice still applies when the member returns to
   * this entry later.
   */
  activateStep({ componentName, state }: { componentName: Name; state: State }): void {
    const mark = (step: WizardStep<Name>) => ({ ...step, show: step.componentName === componentName });
    this.updateEntry((entry) => ({ ...mark(entry), steps: entry.steps?.map(mark) }));
    this.loadComponent(state);
  }

  /** Returns to the first step. The steps and the drafts are kept. */
  onStartOver(): void {
    this.goTo(0, this.initialWizardStepState);
  }

  stepProgressBarOnHintChange(details: Partial<StepProgressBarDetails>): void {
    const before = this.currentStep()?.stepProgressBarDetails;
    this.updateCurrentStep({ stepProgressBarDetails: { label: '', ...before, ...details } });
  }

  /** Changes the visible step, for example its title. */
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
