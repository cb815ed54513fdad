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
import { map, type Observable, switchMap, throwError } from 'rxjs';
import { MessagesService } from '#core/dialogs/messages.service';
import { withInnerEdits } from '#core/edits';
import { saveEdits } from '#core/http/save-edits';
import { Saving } from '#core/http/saving';
import { TranslateHolder } from '#core/language/translate-holder';
import type { AthleteProfile, MeasurementSystem } from '#core/profile/profile.records';
import { UserProfileService } from '#core/profile/user-profile.service';
import { CardChoiceBlockComponent } from '#library/cards/card-choice-block.component';
import { FlowStepWizardBase } from '#library/wizard/flow-step-wizard-base';
import { WizardStepHeaderComponent } from '#library/wizard/wizard-step-header.component';
import type { AssessedDiscipline, Assessment } from '../../assessment.records';
import { isSameEntry } from '../../entry-rules';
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
  /** The entry to edit. Undefined to add one. */
  readonly initialWizardState = input<Assessment>();
  readonly startStepIndex = input<number>();
  readonly saving = new Saving();

  private readonly thresholdHistoryService = inject(ThresholdHistoryService);
  private readonly profiles = inject(UserProfileService);
  private readonly messages = inject(MessagesService);
  /** The units in which the values are entered. */
  private system: MeasurementSystem = 'metric';
  /** The state at the start of the flow. An edit changes only the values that differ from it. */
  private before: State = {};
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
    // After each change of step, focus the dialog: the button that was pressed has disappeared with its step.
    afterRenderEffect(() => {
      this.currentStepIndex();
      host.closest<HTMLElement>('[role=dialog]')?.focus();
    });
  }

  ngOnInit(): void {
    const flow = this.flow();
    const record = this.initialWizardState();
    const athlete = this.localstorageService.athlete();
    this.system = systemOf(athlete);
    this.before = record ? flow.adapt(record, this.system) : flow.newState;
    const state = { ...this.before, memberId: athlete.athleteId };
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
    const discipline = this.discipline();
    const record = this.initialWizardState();
    const write = (athlete: Partial<AthleteProfile>, edited: State) => {
      const body = this.flow().toPayload(edited, athlete);
      const request = this.thresholdHistoryService.save(discipline, athlete.athleteId!, body);
      // An edit can safely be sent twice. For a new entry, `once` prevents a duplicate.
      return body.id ? request : this.saving.once.send([discipline, body], request);
    };
    const save = () =>
      this.profiles.profile().pipe(
        switchMap((athlete): Observable<unknown> => {
          if (this.hasOtherUnits(athlete)) {
            this.returnToWeather(state);
            return throwError(() => ({ msg: TranslateHolder.instant('lib.addThreshold.unitsChanged') }));
          }
          const send = (edited: State) => write(athlete, edited);
          return record
            ? saveEdits(this.asOfNow(record, state), this.before, state, send, withInnerEdits)
            : send(state);
        }),
      );
    this.saving.run(save, {
      done: () => this.onSuccess(),
      failed: (text) => this.messages.defaultErrorModalMessage(text),
      fallback: 'lib.confirmationModalV2.defaultTechnicalIssueTitle',
    });
  }

  /**
   * Whether the member's units have changed since the values were entered. The request doesn't name the units, so the
   * back end would misread the values.
   */
  private hasOtherUnits(athlete: Partial<AthleteProfile>): boolean {
    const before = this.system;
    this.system = systemOf(athlete);
    return this.system !== before;
  }

  /**
   * For a new entry, returns to the weather step, which looks up the weather again in the new units. The weather was
   * filled in automatically, so the member might not notice that it is wrong.
   */
  private returnToWeather(state: State): void {
    if (this.isEdit()) return;
    this.keep({ ...state, shouldUpdateEnvironment: true });
    this.onBack();
  }

  /**
   * Reads the entry again, since it may have been changed elsewhere, and returns it as a state. What a stored entry
   * doesn't contain, such as the member's id, comes from `state`.
   */
  private asOfNow(record: Assessment, state: State): Observable<State> {
    return this.thresholdHistoryService.getAssessments(this.discipline(), state.memberId!).pipe(
      map((entries) => entries.find((entry) => isSameEntry(entry, record)) ?? record),
      map((now) => ({ ...state, ...this.flow().adapt(now, this.system) })),
    );
  }

  /**
   * Makes `state` the draft of every step. Each draft contains the whole state, so an outdated one would undo later
   * changes.
   */
  private keep(state: State): void {
    this.stepsAndWizardStateArray = this.localSteps().map(() => state);
    this.sharedEditModeState = state;
  }
}
