import type { CoachPreferences } from '../profile/profile.records';

export const SINGLE_DAY_ROUTE = '/season-planner/training-phase/weekly-calendar/single-day';
export const DAILY_WORKOUT_ROUTE = '/season-planner/training-phase/weekly-summary/daily-workout';
export const WEEKLY_SUMMARY_ROUTE = '/season-planner/training-phase/weekly-summary';
export const WEEKLY_XP_ROUTE = `${WEEKLY_SUMMARY_ROUTE}/weekly-xp-progress-mobile`;
export const FIT_PROFILE_ROUTE = `${WEEKLY_XP_ROUTE}/fit-profile`;
export const TRAINING_PHASE_ROUTE = '/season-planner/training-phase';
export const ONBOARD_LANDING_ROUTE = '/onboard/landing-page';
export const ONBOARD_GETTING_STARTED_ROUTE = '/onboard/getting-started';
export const MOBILE_SETTINGS_ROUTE = '/user/mobile-settings';

/** The page of the online shop with all products, relative to `STORE_URL`. */
export const STORE_PAGE = '/collections/all?sort=price-descending';

export const CoachLandingPageRoute: Record<CoachPreferences['landingPage'], string> = {
  ATHLETES: '/coach/coachAthletes',
  NOTIFICATIONS: '/coach',
};

/** The pages of the coach's portal to which an acting coach can return. */
export const COACH_PAGES = ['coach', 'coach/coach-notifications', 'coach/coachAthletes'];
