import type { Type } from '@angular/core';

export type AssistantStepId =
  | 'QORRIE_INTRODUCTION_STEP'
  | 'QORRIE_START_QOR_SCORE_CALCULATION_STEP'
  | 'MEASUREMENT_STEP'
  | 'SELECTED_MEASUREMENT_QORRIE_MESSAGE_STEP'
  | 'TIME_RANGE_STEP'
  | 'SELECTED_TIME_RANGE_STEP'
  | 'LEARN_ABOUT_ENDURANCE_STEP'
  | 'LONG_DURATION_STEP'
  | 'SELECTED_LONG_DURATION_STEP'
  | 'INITIATE_QOR_SCORE_GENERATION'
  | 'QOR_SCORE_GENERATION_COMPLETED'
  | 'GO_TO_DASH_BOARD_MESSAGE_STEP'
  | 'GO_TO_DASH_BOARD_LINK_STEP';

/**
 * Who says a message: the mascot Qorrie or the member. A "THREAD" message continues the previous one, and has no
 * picture beside it.
 */
export type QorScoreAssistantMessageType = 'QORRIE_CHAT' | 'QORRIE_CHAT_THREAD' | 'USER_CHAT' | 'USER_CHAT_THREAD';

/** What a step shows: its `text` for the two `MESSAGE` types, its `component` for all others. */
export type QorScoreAssistantComponentType =
  | 'MESSAGE'
  | 'MESSAGE_WITH_HELP'
  | 'UNIT_SELECTION'
  | 'RANGE_SELECTION'
  | 'SHOW_SELECTED_VALUE'
  | 'KORVID_DETAILS_SCORE';

export interface RangeSelectionItem {
  /** The text with which the chat repeats the chosen answer. */
  displayName: string;
  /** The button's text or its message key. */
  translationKey: string;
  value: string;
  index?: number;
}

/** One step of a conversation, and one row of the chat. */
export interface AssistantControl {
  uniqueName: AssistantStepId;
  componentType: QorScoreAssistantComponentType;
  selectedValue: RangeSelectionItem | null;
  component?: Type<unknown>;
  /** The inputs of the `component`. For a message with help, the content of its tip. */
  inputs: object;
  /** Whether the chat scrolls this step to the top, and shows it and the steps after it in bold. */
  shouldShowOnTop: boolean;
  speechIndicatorType: QorScoreAssistantMessageType;
  /** The message, as HTML. */
  text?: string;
  waitForUserResponseOrApiResponse: boolean;
}

/** Reports that a step is complete, with the answer if there is one. */
export interface StepReport {
  uniqueName: string | undefined;
  selectedValue: RangeSelectionItem | null;
}

export interface AssistantAnswers {
  selectedMetric?: RangeSelectionItem;
  selectedTimeRange?: RangeSelectionItem;
  selectedLongDuration?: RangeSelectionItem;
  qorScore?: number;
}
