import type { Type } from '@angular/core';
import type { QorScoreRecord } from '#assessments/assessment.records';
import { CommonUtils } from '#core/common-utils';
import type { Inputs } from '#core/dialogs/dialog.service';
import { TranslateHolder } from '#core/language/translate-holder';
import { TimeUtils } from '#core/time/time-utils';
import type { AnimatedToolTipConfig } from '#library/tips/animated-tool-tip.component';
import { QorScoreWithMessageWrapperComponent } from '../score-modal/qor-score-with-message-wrapper.component';
import type {
  AssistantControl,
  AssistantStepId,
  QorScoreAssistantComponentType,
  RangeSelectionItem,
} from './assistant-control';
import { type AssistantScript, inItalics, inSentence, type TextParameters } from './assistant-script';
import { LabelLinkComponent } from './items/label-link.component';
import { MessageWithNavigationComponent } from './items/message-with-navigation.component';
import { RangeSelectionComponent } from './items/range-selection.component';

const ON_TOP = { shouldShowOnTop: true };
const WAITS = { waitForUserResponseOrApiResponse: true };

function step(uniqueName: AssistantStepId, ...traits: Partial<AssistantControl>[]): AssistantControl {
  const plain: AssistantControl = {
    uniqueName,
    componentType: 'MESSAGE',
    selectedValue: null,
    inputs: {},
    shouldShowOnTop: false,
    speechIndicatorType: 'QORRIE_CHAT',
    waitForUserResponseOrApiResponse: false,
  };
  return Object.assign(plain, ...traits) as AssistantControl;
}

function item<Item>(componentType: QorScoreAssistantComponentType, component: Type<Item>, inputs: Inputs<Item>) {
  return { componentType, component, inputs, speechIndicatorType: 'USER_CHAT' } as const;
}

const question = (id: AssistantStepId, ranges: readonly RangeSelectionItem[], numberOfColumns = 1) =>
  step(id, item('RANGE_SELECTION', RangeSelectionComponent, { ranges, numberOfColumns }), WAITS);

const echo = (id: AssistantStepId, { displayName }: RangeSelectionItem) =>
  step(id, item('SHOW_SELECTED_VALUE', LabelLinkComponent, { text: displayName, isButton: false }), ON_TOP);

/**
 * Returns a function for each of the thirteen steps, in their order. A step's texts are created when its function is
 * called.
 */
export function stepsOf(script: AssistantScript) {
  const { discipline, segmentType } = script;
  const sport = () => inSentence(`sessionType.${discipline}`);
  const textOf = (name: string, parameters?: TextParameters) =>
    TranslateHolder.instant(`qorScoreAssistant.${discipline}.${name}`, {
      segmentType,
      segmentTypeLowerCase: sport(),
      ...parameters,
    });
  const helpTooltip = (metric: RangeSelectionItem): AnimatedToolTipConfig => ({
    btnText: textOf('tooltipBtnText'),
    showTip: true,
    htmlContent: `<em>${textOf('tooltipHtmlContent', script.tipAbout(metric))}</em>`,
  });

  return {
    introduction: () => step('QORRIE_INTRODUCTION_STEP', { text: textOf('introduction') }),

    askForMetric: () =>
      step('QORRIE_START_QOR_SCORE_CALCULATION_STEP', {
        text: textOf('startCalculation'),
        speechIndicatorType: 'QORRIE_CHAT_THREAD',
      }),

    metrics: () => question('MEASUREMENT_STEP', script.choices, 2),

    askForTime: (metric: RangeSelectionItem) =>
      step('SELECTED_MEASUREMENT_QORRIE_MESSAGE_STEP', ON_TOP, {
        componentType: 'MESSAGE_WITH_HELP',
        text: textOf('selectedMeasurement', script.questionAbout(metric)),
        inputs: helpTooltip(metric),
      }),

    times: (metric: RangeSelectionItem) =>
      question('TIME_RANGE_STEP', TimeUtils.getTimeRange(script.timeRanges(metric))),

    chosenTime: (time: RangeSelectionItem) => echo('SELECTED_TIME_RANGE_STEP', time),

    askForLongestSession: () =>
      step('LEARN_ABOUT_ENDURANCE_STEP', ON_TOP, {
        text: textOf('learnAboutEndurance', { segmentType: sport(), inHours: inItalics('qorScoreAssistant.inHours') }),
      }),

    longestSessions: () => question('LONG_DURATION_STEP', TimeUtils.getTimeRange(script.longSessionRanges)),

    chosenLongestSession: (duration: RangeSelectionItem) => echo('SELECTED_LONG_DURATION_STEP', duration),

    announceScore: () => step('INITIATE_QOR_SCORE_GENERATION', { text: textOf('initiateQorScoreGeneration') }),

    score: (currentAssessment: QorScoreRecord) =>
      step(
        'QOR_SCORE_GENERATION_COMPLETED',
        item('KORVID_DETAILS_SCORE', QorScoreWithMessageWrapperComponent, {
          discipline,
          currentAssessment,
          isForLightBackground: true,
          isEqualized: true,
        }),
        { speechIndicatorType: 'QORRIE_CHAT' },
        ON_TOP,
      ),

    farewell: () => step('GO_TO_DASH_BOARD_MESSAGE_STEP', ON_TOP, { text: textOf('goToDashboardMessage') }),

    wayOut: (score: number) =>
      step(
        'GO_TO_DASH_BOARD_LINK_STEP',
        item('UNIT_SELECTION', MessageWithNavigationComponent, {
          htmlContent: textOf('goToDashboardLink', { score: script.emphasise(score) }),
          btnText: TranslateHolder.instant(
            CommonUtils.isMobile() ? 'qorScoreAssistant.navigateToDashboard' : 'qorScoreAssistant.continueLink',
          ),
        }),
        ON_TOP,
        WAITS,
      ),
  };
}
