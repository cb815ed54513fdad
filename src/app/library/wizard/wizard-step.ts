import type { StepProgressBarDetails } from './wizard-step-header.component';

export interface WizardStep<Name extends string = string> {
  /** The name by which the wizard selects the step's screen. */
  componentName: Name;
  /** The title of the step, as a message key or already translated. */
  stepTitleKey?: string;
  /** Whether this step itself is visible, rather than one of its sub-steps. */
  show: boolean;
  /** The hint beside the step's title, as message keys. */
  wizardHeaderHint?: { hintTitle: string; hint: string };
  /** Sub-steps that can replace this step. They start with `show` set to false. */
  steps?: WizardStep<Name>[];
  /** Whether this is a closing summary. The progress bar doesn't count it. */
  isConfirmStep?: boolean;
  stepProgressBarDetails?: StepProgressBarDetails;
}
