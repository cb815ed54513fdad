import type { StepProgressBarDetails } from './wizard-step-header.component';

export interface WizardStep<Name extends string = string> {
  /** Selects the step's screen. */
  componentName: Name;
  /** A message key, or a text that is translated already. */
  stepTitleKey?: string;
  /** Whether this record itself is on screen, rather than one of its sub-steps. */
  show: boolean;
  /** Message keys. */
  wizardHeaderHint?: { hintTitle: string; hint: string };
  /** Can take this step's place on screen. They start with `show` false. */
  steps?: WizardStep<Name>[];
  /** A closing summary, which the progress numbers do not count. */
  isConfirmStep?: boolean;
  stepProgressBarDetails?: StepProgressBarDetails;
}
