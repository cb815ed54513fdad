import type { StepProgressBarDetails } from './wizard-step-header.component';

export interface WizardStep<Name extends string = string> {
  /** Selects the step's screen. */
  componentName: Name;
  /** A message key, or a string that is already translated. */
  stepTitleKey?: string;
  /** Whether this step itself is visible, rather than one of its sub-steps. */
  show: boolean;
  /** Message keys. */
  wizardHeaderHint?: { hintTitle: string; hint: string };
  /** Sub-steps that can replace this step. They start with `show` set to false. */
  steps?: WizardStep<Name>[];
  /** Whether this is a closing summary, which isn't counted in the progress. */
  isConfirmStep?: boolean;
  stepProgressBarDetails?: StepProgressBarDetails;
}
