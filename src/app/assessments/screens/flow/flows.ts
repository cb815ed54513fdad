import type { AthleteProfile, MeasurementSystem } from '#core/profile/profile.records';
import type { CardChoiceItem } from '#library/cards/card-choice-block.component';
import type { WizardStep } from '#library/wizard/wizard-step';
import type { AssessedDiscipline, Assessment, AssessmentSaveBody } from '../../assessment.records';
import { toBikeAssessmentPayload, toRunAssessmentPayload, toSwimAssessmentPayload } from './payloads';
import { BIKE_FTP, BIKE_PERFORMANCE } from './results/bike-forms';
import { type ResultForm, TEXTS } from './results/result-form';
import { RUN_PERFORMANCE, RUN_THRESHOLD } from './results/run-forms';
import { CRITICAL_SWIM_SPEED, SWIM_PERFORMANCE } from './results/swim-forms';
import { BikeThresholdStateAdapter, RunThresholdStateAdapter, SwimThresholdStateAdapter } from './state-adapters';
import type { AssessmentMethod, TrainingThresholdWizardState as State } from './wizard-state';

const STEPS = {
  ASSESSMENT_ENTRY_METHOD: { title: 'entryStepTitle' },
  BASIC_INFORMATION: { title: 'basicInfoStepTitle' },
  ENVIRONMENT_DETAILS: { title: 'environmentStepTitle' },
  RUN_PERFORMANCE_INFORMATION: { title: 'performanceInformationStepTitle', form: RUN_PERFORMANCE },
  FUNCTIONAL_THRESHOLD_PACE: { title: 'thresholdPaceStepTitle', form: RUN_THRESHOLD },
  ENTER_SWIM_PERFORMANCE: { title: 'enterSwimPerformanceStepTitle', form: SWIM_PERFORMANCE },
  ENTER_CRITICAL_SWIM_SPEED: { title: 'enterCriticalSwimSpeedStepTitle', form: CRITICAL_SWIM_SPEED },
  ENTER_BIKE_PERFORMANCE: { title: 'bike.performanceStepTitle', form: BIKE_PERFORMANCE },
  ENTER_BIKE_FTP: { title: 'bike.ftpStepTitle', form: BIKE_FTP },
};

export type StepName = keyof typeof STEPS;

export const resultFormOf = (name: StepName): ResultForm | undefined => (STEPS[name] as { form?: ResultForm }).form;

/** What differs between the flows of the three disciplines. */
export interface Flow {
  newState: State;
  /**
   * The end of a message key. The message is the title of the card for members who know their threshold, such as "I
   * Know my FTP".
   */
  knownCard: string;
  knownStep: StepName;
  testStep: StepName;
  adapt(record: Assessment, system: MeasurementSystem): State;
  toPayload(state: State, profile: Partial<AthleteProfile>): AssessmentSaveBody;
}

export const FLOWS: Record<AssessedDiscipline, Flow> = {
  swim: {
    newState: { indoor: true },
    knownCard: 'swim.iKnowMyCSS',
    knownStep: 'ENTER_CRITICAL_SWIM_SPEED',
    testStep: 'ENTER_SWIM_PERFORMANCE',
    adapt: SwimThresholdStateAdapter.adapt,
    toPayload: toSwimAssessmentPayload,
  },
  bike: {
    newState: { indoor: false },
    knownCard: 'bike.iKnowMyFTP',
    knownStep: 'ENTER_BIKE_FTP',
    testStep: 'ENTER_BIKE_PERFORMANCE',
    adapt: BikeThresholdStateAdapter.adapt,
    toPayload: toBikeAssessmentPayload,
  },
  run: {
    newState: { isPace: true },
    knownCard: 'run.iKnowMyFTP',
    knownStep: 'FUNCTIONAL_THRESHOLD_PACE',
    testStep: 'RUN_PERFORMANCE_INFORMATION',
    adapt: RunThresholdStateAdapter.adapt,
    toPayload: toRunAssessmentPayload,
  },
};

const ENVIRONMENT_HINT = {
  hintTitle: `${TEXTS}.environmentDetails.headerTooltip.hintTitle`,
  hint: `${TEXTS}.environmentDetails.headerTooltip.hint`,
};

export const stepNamed = (componentName: StepName): WizardStep<StepName> => ({
  componentName,
  stepTitleKey: `${TEXTS}.${STEPS[componentName].title}`,
  show: true,
  ...(componentName === 'ENVIRONMENT_DETAILS' && { wizardHeaderHint: ENVIRONMENT_HINT }),
});

/**
 * Returns the steps that follow the choice of a method. For a test, `testStep` saves the entry. `knownStep` follows it
 * only for members who use its link to enter a known threshold instead.
 */
export function branchOf({ knownStep, testStep }: Flow, method?: AssessmentMethod): WizardStep<StepName>[] {
  const ending = method === 'CALCULATE_THRESHOLD' ? [testStep, knownStep] : [knownStep];
  return (['BASIC_INFORMATION', 'ENVIRONMENT_DETAILS', ...ending] as const).map(stepNamed);
}

export function methodCardsOf({ knownCard }: Flow): CardChoiceItem<AssessmentMethod>[] {
  const texts = `${TEXTS}.selectAssessmentMethod`;
  const images = (...names: string[]) => names.map((pathOrClass) => ({ type: 'IMG' as const, pathOrClass }));
  return [
    {
      key: 'CALCULATE_THRESHOLD',
      images: images('calculator'),
      title: `${texts}.calculateMyThresholdTitle`,
      description: `${texts}.calculateMyThresholdDesc`,
    },
    {
      key: 'I_KNOW_MY_DETAILS',
      images: images('stopwatch', 'gauge'),
      title: `${texts}.${knownCard}`,
      description: `${texts}.${knownCard}Desc`,
    },
  ];
}
