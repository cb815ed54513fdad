import type { IconName } from '#core/icons/icon-names';
import type { ToolTipHighlighterConfig } from '#library/tips/tool-tip-highlighter.component';

export type ScoreKey = 'swimQorScore' | 'bikeQorScore' | 'runQorScore';
export type EntryKey =
  'personalInfo' | 'physicalAttributes' | ScoreKey | 'verifyEmail' | 'connectADevice' | 'addACoach' | 'addARace';
export type OnboardingSectionKey = 'profile' | 'training' | 'verifyEmail' | 'optional';

export type OnboardingState = 'START' | 'UP_NEXT' | 'COMPLETE' | 'VERIFY_EMAIL' | 'OPTIONAL' | 'OPTIONAL_DISABLED';

/** One entry of the checklist, as its card shows it. */
export interface OnboardingSubsection {
  key: EntryKey;
  /** The title and the description are message keys or already translated texts. */
  title: string;
  description: string;
  iconType: 'NUCLEO' | 'IMG' | 'SCORE';
  /** An icon's name or, for "IMG", the URL of a picture. */
  iconSrc: IconName | (string & {});
  state: OnboardingState;
  score?: number;
  toolTipConfig?: ToolTipHighlighterConfig;
  buttonText?: string;
  isLoading?: boolean;
  /** The end of the description, such as "+2". Its tooltip shows `descriptionToolTipContent`. */
  descriptionToolTip?: string;
  descriptionToolTipContent?: string;
}

export interface OnboardingSection {
  key: OnboardingSectionKey;
  name: string;
  percentageOfCompletion: number;
  isEnabled: boolean;
  subsections: OnboardingSubsection[];
}
