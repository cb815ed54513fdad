import type { RaceType } from '#core/constants/races';
import type { WizardStep } from '#library/wizard/wizard-step';
import { hasOwnDistance } from './add-race-state';

const LABELS = {
  SELECT_RACE_TYPE: 'selectRaceType',
  TRIATHLON_SELECT_RACE_DISTANCE: 'triathlonSelectRaceDistance',
  RUN_SELECT_DISTANCE: 'selectDistance',
  ENTER_CUSTOM_RACE_DISTANCE: 'enterCustomRaceDistance',
  SELECT_EXISING_RACE: 'selectExistingRace',
  ENTER_RACE_DETAILS: 'enterRace',
  SELECT_RACE_PRIORITY: 'selectRacePriority',
  CONFIRM: 'confirmRaceDetails',
};

export type AddRaceStep = keyof typeof LABELS;
export type Chain = WizardStep<AddRaceStep>[];

function step(componentName: AddRaceStep, show = true): WizardStep<AddRaceStep> {
  return {
    componentName,
    show,
    isConfirmStep: componentName === 'CONFIRM',
    stepProgressBarDetails: { label: `lib.addRace.stepProgressBarTitles.${LABELS[componentName]}` },
    // The inner step is hidden at first. It replaces the list of races if the list doesn't contain the member's race.
    ...(componentName === 'SELECT_EXISING_RACE' && { steps: [step('ENTER_RACE_DETAILS', false)] }),
  };
}

/** Returns these steps, followed by the two with which every chain ends: the race's priority and the confirmation. */
export const chainOf = (...names: AddRaceStep[]): Chain =>
  [...names, 'SELECT_RACE_PRIORITY' as const, 'CONFIRM' as const].map((name) => step(name));

export function stepsAfterRaceType(type: RaceType): Chain {
  switch (type) {
    case 'tri':
      return chainOf('TRIATHLON_SELECT_RACE_DISTANCE', 'SELECT_EXISING_RACE');
    case 'run':
      return chainOf('RUN_SELECT_DISTANCE', 'SELECT_EXISING_RACE');
    case 'bike':
      return chainOf('ENTER_RACE_DETAILS');
    case 'duathlon':
      return chainOf('SELECT_EXISING_RACE');
    default:
      return chainOf('ENTER_RACE_DETAILS', 'ENTER_CUSTOM_RACE_DISTANCE');
  }
}

export const stepsAfterRunDistance = (id: number): Chain =>
  chainOf(hasOwnDistance(id) ? 'ENTER_RACE_DETAILS' : 'SELECT_EXISING_RACE');

/**
 * Returns the steps with which the wizard starts. Choosing a race type replaces those that follow. Members of RunQor
 * skip that choice, since they can only add running races.
 */
export const firstChain = (isRunQor: boolean): Chain =>
  isRunQor ? stepsAfterRaceType('run') : [step('SELECT_RACE_TYPE'), ...stepsAfterRaceType('tri')];
