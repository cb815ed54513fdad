import type { IconName } from '#core/icons/icon-names';
import type { LandingPageStatus } from '#sign-in/onboarding.records';
import type { EntryKey, OnboardingSectionKey } from './checklist.records';

export interface EntryRow {
  key: EntryKey;
  /** The status field that says whether the entry is complete. */
  source: keyof LandingPageStatus;
  icon: IconName;
  title: string;
  description: string;
  tip?: string;
}

export interface SectionRow {
  key: OnboardingSectionKey;
  name: string;
  entries: EntryRow[];
}

/**
 * The title of the section and of its entry, in English for everybody. The header has the same text, but translates
 * it.
 */
const VERIFY_EMAIL_TITLE = 'Verify Email';

export const OnboardingChecklistTable: SectionRow[] = [
  {
    key: 'profile',
    name: 'onboardLandingPage.profile',
    entries: [
      {
        key: 'personalInfo',
        source: 'basicInformationCompleted',
        icon: 'user',
        title: 'onboardLandingPage.personalInfo',
        description: 'onboardLandingPage.enterMyBasicInformation',
      },
      {
        key: 'physicalAttributes',
        source: 'physicalInformationCompleted',
        icon: 'activity-heartbeat',
        title: 'onboardLandingPage.physicalAttributes',
        description: 'onboardLandingPage.enterMyHeight&Weight',
      },
    ],
  },
  {
    key: 'training',
    name: 'onboardLandingPage.training',
    entries: [
      {
        key: 'swimQorScore',
        source: 'swimQorScore',
        icon: 'swimming',
        title: 'onboardLandingPage.swimQorScore',
        description: 'onboardLandingPage.enterSwimPerformanceLevel',
        tip: 'onboardLandingPage.enterYourBestSwimPerformance',
      },
      {
        key: 'bikeQorScore',
        source: 'bikeQorScore',
        icon: 'bike',
        title: 'onboardLandingPage.bikeQorScore',
        description: 'onboardLandingPage.enterBikePerformanceLevel',
        tip: 'onboardLandingPage.enterYourBestBikePerformance',
      },
      {
        key: 'runQorScore',
        source: 'runQorScore',
        icon: 'run',
        title: 'onboardLandingPage.runQorScore',
        description: 'onboardLandingPage.enterRunPerformanceLevel',
        tip: 'onboardLandingPage.enterYourBestRunPerformance',
      },
    ],
  },
  {
    key: 'verifyEmail',
    name: VERIFY_EMAIL_TITLE,
    entries: [
      {
        key: 'verifyEmail',
        source: 'emailVerificationCompleted',
        icon: 'mail',
        title: VERIFY_EMAIL_TITLE,
        description: 'onboardLandingPage.resendVerificationEmail',
        tip: 'onboardLandingPage.resendVerificationEmailTooltip',
      },
    ],
  },
  {
    key: 'optional',
    name: 'onboardLandingPage.optional',
    entries: [
      {
        key: 'connectADevice',
        source: 'deviceConnected',
        icon: 'device-watch',
        title: 'onboardLandingPage.connectADevice',
        description: 'onboardLandingPage.addADevice',
      },
      {
        key: 'addACoach',
        source: 'coachAdded',
        icon: 'users',
        title: 'onboardLandingPage.addACoach',
        description: 'onboardLandingPage.addYourCoach',
      },
      {
        key: 'addARace',
        source: 'raceAdded',
        icon: 'trophy',
        title: 'onboardLandingPage.addARace',
        description: 'onboardLandingPage.addARaceToYourSchedule',
      },
    ],
  },
];
