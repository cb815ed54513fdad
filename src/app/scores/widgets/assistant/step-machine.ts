import { firstValueFrom, lastValueFrom, timer } from 'rxjs';
import type { QorScoreRecord } from '#assessments/assessment.records';
import type { LocalstorageService } from '#core/session/localstorage.service';
import type { OnboardSharedService } from '#sign-in/onboard-shared.service';
import type { AssistantAnswers, AssistantControl } from './assistant-control';
import type { AssistantScript } from './assistant-script';
import { stepsOf } from './steps';

const PAUSE_MS = 2000;

/**
 * Waits `times` × `PAUSE_MS`. Requests after the wait are still sent for the member who was signed in before it, even
 * if somebody else has signed in meanwhile.
 */
const pause = (session: LocalstorageService, times = 1) => firstValueFrom(session.following(timer(times * PAUSE_MS)));

/** Waits, stores the answer to the reported step, does the step's work and returns the next step, if there is one. */
export async function getNextAssistantStep(
  script: AssistantScript,
  { uniqueName, selectedValue }: AssistantControl,
  answers: AssistantAnswers,
  session: LocalstorageService,
  shared: OnboardSharedService,
): Promise<AssistantControl | undefined> {
  await pause(session);
  const steps = stepsOf(script);
  switch (uniqueName) {
    case 'QORRIE_INTRODUCTION_STEP':
      return steps.askForMetric();
    case 'QORRIE_START_QOR_SCORE_CALCULATION_STEP':
      return steps.metrics();
    case 'MEASUREMENT_STEP':
      answers.selectedMetric = selectedValue!;
      return steps.askForTime(answers.selectedMetric);
    case 'SELECTED_MEASUREMENT_QORRIE_MESSAGE_STEP':
      return steps.times(answers.selectedMetric!);
    case 'TIME_RANGE_STEP':
      answers.selectedTimeRange = selectedValue!;
      return steps.chosenTime(answers.selectedTimeRange);
    case 'SELECTED_TIME_RANGE_STEP':
      return steps.askForLongestSession();
    case 'LEARN_ABOUT_ENDURANCE_STEP':
      return steps.longestSessions();
    case 'LONG_DURATION_STEP':
      answers.selectedLongDuration = selectedValue!;
      return steps.chosenLongestSession(answers.selectedLongDuration);
    case 'SELECTED_LONG_DURATION_STEP':
      return steps.announceScore();
    case 'INITIATE_QOR_SCORE_GENERATION': {
      const record = await generateScore(script, answers, session, shared);
      answers.qorScore = record.equalizedQor;
      await pause(session);
      return steps.score(record);
    }
    case 'QOR_SCORE_GENERATION_COMPLETED':
      await pause(session, 2);
      return steps.farewell();
    case 'GO_TO_DASH_BOARD_MESSAGE_STEP':
      return steps.wayOut(answers.qorScore!);
    case 'GO_TO_DASH_BOARD_LINK_STEP':
      return undefined;
  }
}

async function generateScore(
  script: AssistantScript,
  answers: AssistantAnswers,
  session: LocalstorageService,
  shared: OnboardSharedService,
): Promise<QorScoreRecord> {
  const chosen = {
    metric: answers.selectedMetric!.value,
    time: answers.selectedTimeRange!.value,
    longestSession: answers.selectedLongDuration!.value,
  };
  await lastValueFrom(script.save(chosen, session.getAthleteProfileIfExists(), shared));

  const assessment = await firstValueFrom(shared.getMostRecentAssess(script.discipline));
  // The score is inserted into markup, so only a number is accepted.
  const equalizedQor = Number(assessment?.equalizedQor ?? NaN);
  if (!assessment || !Number.isFinite(equalizedQor)) throw new Error('The answers have given no score.');
  const { qor, performanceLevel, equalizedPerformanceLevel } = assessment;
  return { qor, equalizedQor, performanceLevel, equalizedPerformanceLevel };
}
