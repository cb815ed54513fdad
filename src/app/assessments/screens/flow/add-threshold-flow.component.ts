import {
  afterRenderEffect,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  linkedSignal,
  type OnInit,
} from '@angular/core';
import { MessagesService } from '#core/dialogs/messages.service';
import { Saving } from '#core/http/saving';
import { CardChoiceBlockComponent } from '#library/cards/card-choice-block.component';
import { FlowStepWizardBase } from '#library/wizard/flow-step-wizard-base';
import { WizardStepHeaderComponent } from '#library/wizard/wizard-step-header.component';
import type { AssessedDiscipline, Assessment } from '../../assessment.records';
import { systemOf } from '../../environment';
import { ThresholdHistoryService } from '../../threshold-history.service';
import { branchOf, FLOWS, methodCardsOf, resultFormOf, type StepName, stepNamed } from './flows';
import type { ResultForm, ResultValues } from './results/result-form';
import { ResultStepComponent } from './results/result-step.component';
import { AssessmentBasicInformationComponent } from './steps/basic-information.component';
import { EnvironmentDetailsComponent } from './steps/environment-details.component';
import type { AssessmentMethod, TrainingThresholdWizardState as State } from './wizard-state';
import './i18n/texts';

/** The dialog that adds or edits an assessment of any discipline. */
@Component({
  selector: 'lib-add-threshold-flow',
  imports: [
    AssessmentBasicInformationComponent,
    CardChoiceBlockComponent,
    EnvironmentDetailsComponent,
    ResultStepComponent,
    WizardStepHeaderComponent,
  ],
  template: `
    <!-- Until a save is answered, the history could not be told of it. -->
    <lib-wizard-step-header
      [inert]="saving.holds()"
      [titleKey]="headerTitleKey()"
      [stepTitleKey]="stepTitleKey()"
      [wizardHeaderHint]="currentStep()?.wizardHeaderHint"
      [currentStepIndex]="currentStepIndexForProgressBar()"
      [hideProgressbar]="true"
      (back)="onBack()"
      (close)="onClose()"
    />
    @let state = inputs.wizardStepState();
    @switch (currentStep()?.componentName) {
      @case ('ASSESSMENT_ENTRY_METHOD') {
        <lib-card-choice-block [items]="methodCards()" (onCardChoiceBlockClick)="chooseMethod($event)" />
      }
      @case ('BASIC_INFORMATION') {
        <lib-basic-information [trainingThresholdWizardState]="state" (onNext)="next($event)" />
      }
      @case ('ENVIRONMENT_DETAILS') {
        <lib-environment-details [trainingThresholdWizardState]="state" (onNext)="next($event)" />
      }
    }
    <!-- A list, so that another form gets a step of its own. -->
    @for (resultForm of resultForms(); track resultForm.method) {
      <lib-result-step
        [resultForm]="resultForm"
        [trainingThresholdWizardState]="state"
        [drafts]="resultDrafts"
        [loading]="saving.pending()"
        (onNext)="next($event)"
        (saveDraftChanges)="switchMode($event)"
        (confirm)="save($event)"
      />
    }
  `,
})
export class AddThresholdFlowComponent extends FlowStepWizardBase<State, StepName> implements OnInit {
  readonly discipline = input.required<AssessedDiscipline>();
  /** The entry to edit. */
  readonly initialWizardState = input<Assessment>();
  readonly startStepIndex = input<number>();
  readonly saving = new Saving();

  private readonly thresholdHistoryService = inject(ThresholdHistoryService);
  private readonly messages = inject(MessagesService);
  private readonly flow = computed(() => FLOWS[this.discipline()]);
  private readonly isPace = linkedSignal({ source: this.inputs.wizardStepState, computation: (state) => state.isPace });

  protected readonly resultDrafts = new Map<ResultForm, ResultValues>();
  protected readonly methodCards = computed(() => methodCardsOf(this.flow()));
  protected readonly resultForms = computed(() => {
    const form = resultFormOf(this.currentStep()!.componentName);
    return form ? [form] : [];
  });
  protected readonly headerTitleKey = computed(
    () => `${this.isEdit() ? 'lib.editThreshold' : 'lib.addThreshold'}.headerTitle.${this.discipline()}Title`,
  );
  protected readonly stepTitleKey = computed(() =>
    this.resultForms()[0]?.hasModes && !this.isPace()
      ? 'lib.addThreshold.thresholdPowerStepTitle'
      : this.currentStep()?.stepTitleKey,
  );

  constructor() {
    super();
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // The button that led here has gone with its step.
    afterRenderEffect(() => {
      this.currentStepIndex();
      host.closest<HTMLElement>('[role=dialog]')?.focus();
    });
  }

  ngOnInit(): void {
    const flow = this.flow();
    const record = this.initialWizardState();
    const athlete = this.localstorageService.athlete();
    const state = { ...(record ? flow.adapt(record, systemOf(athlete)) : flow.newState), memberId: athlete.athleteId };
    const steps = [stepNamed('ASSESSMENT_ENTRY_METHOD'), ...branchOf(flow, state.assessmentMethod)];
    this.start(steps, state, this.startStepIndex());
  }

  protected chooseMethod(assessmentMethod: AssessmentMethod): void {
    this.resetFlowFromNextIndex(branchOf(this.flow(), assessmentMethod));
    this.next({ ...this.inputs.wizardStepState(), assessmentMethod });
  }

  protected next(state: State): void {
    if (this.saving.pending()) return;
    this.keep(state);
    this.onNext(state, { clearNextStepValuesOnCurrentStepStateChanges: false });
  }

  protected switchMode(state: State): void {
    this.isPace.set(state.isPace);
    this.keep(state);
  }

  protected save(state: State): void {
    const athlete = this.localstorageService.athlete();
    const body = this.flow().toPayload(state, athlete);
    const discipline = this.discipline();
    const write = this.thresholdHistoryService.save(discipline, athlete.athleteId!, body);
    // An edit can be repeated.
    this.saving.run(() => (body.id ? write : this.saving.once.send([discipline, body], write)), {
      done: () => this.onSuccess(),
      failed: (text) => this.messages.defaultErrorModalMessage(text),
      fallback: 'lib.confirmationModalV2.defaultTechnicalIssueTitle',
    });
  }

  /** Every draft is a whole state, so one that stayed behind would bring back what has been changed since. */
  private keep(state: State): void {
    this.stepsAndWizardStateArray = this.localSteps().map(() => state);
    this.sharedEditModeState = state;
  }
}
