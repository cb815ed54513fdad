import type { Explanation } from './info-modal.component';

const INFO = 'preferences.info.';
const DATA = 'preferences.dataPreferenceSection.';

const info = (title: string, text: string, points?: string[]): Explanation => ({
  title: INFO + title,
  text: INFO + text,
  points: points?.map((point) => INFO + point),
});

const autoSend = (platform: string, text = `${DATA}allowKorvidToPushYourWorkoutsTo${platform}`): Explanation => ({
  title: `${DATA}autoSendTo${platform}`,
  text,
});

export const EXPLANATIONS = {
  volume: info('weeklyVolumes', 'weeklyVolumesBodyPart1', [
    'weeklyVolumesBodyPart2',
    'weeklyVolumesBodyPart3',
    'weeklyVolumesBodyPart4',
  ]),
  pattern: info('weeklyPattern', 'weeklyPatternBodyPart1', [
    'weeklyPatternBodyOffDays',
    'weeklyPatternBodyLongBikeSession',
    'weeklyPatternBodyLongRunSession',
  ]),
  sessionsToInclude: info('sessionsToIncludeTitle', 'sessionsToIncludeToolTip'),
  otherActivities: info('displayOtherActivityTitle', 'displayOthersActivityToolTip'),
  drills: info('includeKorvidPoolSchoolDrills', 'includeKorvidPoolSchoolDrillsTooltip'),
  strength: info('strengthTraining', 'strengthTrainingBody'),
  tavrinScore: info('minimumTavrinScoreForProjections', 'minimumTavrinScorePreferenceForProjectionsValue'),
  email: info('emailWorkoutsToMe', 'emailWorkoutsToMeBody'),
  calendarSync: info('calendarSync', 'calendarSyncBody'),
  runIntensity: info('runIntensityMetric', 'runIntensityMetricBody'),
  autoPushToGarmin: autoSend('Garmin', `${INFO}allowKorvidToPushYourWorkoutsToGarminConnect`),
  autoPushToZwift: autoSend('Zwift'),
  autoPushToCoros: autoSend('Coros'),
  autoPushToWahoo: autoSend('Wahoo'),
  lowIntensity: info('exportLowIntensitySessionsUsingHR', 'supportLowIntensityExportUsingHR'),
  additionalTime: info('workoutAdditionalTime', 'workoutAdditionalTimeBody'),
  primaryDevice: info('primaryDataSource', 'choosePrimaryDevice'),
};

export type Topic = keyof typeof EXPLANATIONS;
