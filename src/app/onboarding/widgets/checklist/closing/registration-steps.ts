import type { IconName } from '#core/icons/icon-names';

export type Discipline = 'swim' | 'bike' | 'run';

interface Stage {
  progressInfoText: string;
  /** A stage shows an icon or a score. If it has neither, it shows the member's picture. */
  icon?: IconName;
  score?: Discipline;
}

const STAGES = {
  PROFILE_DATA: { progressInfoText: 'lib.onboardCompletingRegistration.progressInfoText.profileData' },
  SWIM_QOR_SCORE: {
    progressInfoText: 'lib.onboardCompletingRegistration.progressInfoText.swimQorScore',
    score: 'swim',
  },
  BIKE_QOR_SCORE: {
    progressInfoText: 'lib.onboardCompletingRegistration.progressInfoText.bikeQorScore',
    score: 'bike',
  },
  RUN_QOR_SCORE: { progressInfoText: 'lib.onboardCompletingRegistration.progressInfoText.runQorScore', score: 'run' },
  MEDIA_ANALYSIS: {
    progressInfoText: 'lib.onboardCompletingRegistration.progressInfoText.mediaAnalysis',
    icon: 'video',
  },
  CALCULATION: {
    progressInfoText: 'lib.onboardCompletingRegistration.progressInfoText.calculation',
    icon: 'calculator',
  },
  SESSION_POPULATION_ON_CALENDAR: {
    progressInfoText: 'lib.onboardCompletingRegistration.progressInfoText.sessionPopulationOnCalendar',
    icon: 'calendar-plus',
  },
  OPERATION_COMPLETION: {
    progressInfoText: 'lib.onboardCompletingRegistration.progressInfoText.operationCompletion',
    icon: 'circle-check',
  },
} satisfies Record<string, Stage>;

export interface CompletingRegistrationStep extends Stage {
  headerText: string;
  progress: number;
}

function stepsOf(progressByType: Partial<Record<keyof typeof STAGES, number>>): CompletingRegistrationStep[] {
  return Object.entries(progressByType).map(([type, progress]) => ({
    ...STAGES[type as keyof typeof STAGES],
    progress,
    headerText:
      progress === 100
        ? 'lib.onboardCompletingRegistration.headerText.optimizationComplete'
        : 'lib.onboardCompletingRegistration.headerText.generatingTraining',
  }));
}

export const CompletingRegistrationStepTable = stepsOf({
  PROFILE_DATA: 12,
  SWIM_QOR_SCORE: 24,
  BIKE_QOR_SCORE: 36,
  RUN_QOR_SCORE: 48,
  MEDIA_ANALYSIS: 60,
  CALCULATION: 72,
  SESSION_POPULATION_ON_CALENDAR: 85,
  OPERATION_COMPLETION: 100,
});

export const RunOnlyCompletingRegistrationStepTable = stepsOf({
  PROFILE_DATA: 17,
  RUN_QOR_SCORE: 34,
  MEDIA_ANALYSIS: 51,
  CALCULATION: 68,
  SESSION_POPULATION_ON_CALENDAR: 84,
  OPERATION_COMPLETION: 100,
});
