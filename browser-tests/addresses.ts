/** Who can open the page. Others are redirected to the login page or to their own start page. */
export type Audience = 'everybody' | 'athlete' | 'coach';

export interface Address {
  path: string;
  audience: Audience;
  /** Whether members see the page inside the frame: with header, side bar and footer menu. */
  framed: boolean;
  /** Matches the path to which the page redirects, if it does. */
  leadsTo?: RegExp;
  /** Whether the page is for new members. Visitors are then redirected to the sign-up page. */
  isForNewMembers?: boolean;
  /**
   * Whether the test must load the whole application on this page, since people arrive there from outside or because
   * loading it ends a sign-in.
   */
  isEntry?: boolean;
}

export const PLANNER = '/season-planner/training-phase';
const SETTINGS = '/user/user-profile';
export const HOME = `${PLANNER}/weekly-calendar/single-day`;
export const DAY_PAGE = `${PLANNER}/weekly-summary/daily-workout`;
export const WEEK_PAGE = `${PLANNER}/weekly-summary`;
export const XP_PAGE = `${WEEK_PAGE}/weekly-xp-progress-mobile`;
export const WEEK_LIST = `${PLANNER}/weekly-summary-mobile`;
/** The page after a sign-in: a phone stays on the home page, a wider window continues to today's workout. */
export const START = /\/(single-day|daily-workout)$/;
/** An athlete's page inside the frame that saves nothing and opens no dialogs. For tests of the frame itself. */
export const QUIET_PAGE = '/leaderboard';

function group(audience: Audience, framed: boolean, paths: string[]): Address[] {
  return paths.map((path) => ({ path, audience, framed }));
}

const entries = (addresses: Address[]): Address[] => addresses.map((address) => ({ ...address, isEntry: true }));
const forNewMembers = (paths: string[]): Address[] =>
  group('athlete', false, paths).map((address) => ({ ...address, isForNewMembers: true }));

/**
 * Every route of the web build, by area. If two routes use the same table of sub-routes, only a few of the second one's
 * are listed. To test a single area, run `npm run test:browser -- addresses -g "of profile"`.
 */
export const ADDRESSES: Record<string, Address[]> = {
  'day-view': [
    { path: '/', audience: 'athlete', framed: true, leadsTo: START, isEntry: true },
    { path: '/dashboard', audience: 'athlete', framed: true, leadsTo: START },
    { path: HOME, audience: 'athlete', framed: true, leadsTo: START },
    { path: DAY_PAGE, audience: 'athlete', framed: true },
  ],

  'sign-in': [
    { path: '/auth-redirect', audience: 'athlete', framed: true, leadsTo: START, isEntry: true },
    { path: '/sign-in', audience: 'everybody', framed: false, leadsTo: /^\/login$/, isEntry: true },
    ...group('everybody', false, ['/forgot-password', '/email-sent']),
    ...entries(
      group('everybody', false, [
        '/login',
        '/onboard/login',
        '/regconfirm',
        '/device-redirect',
        '/coach-athlete-login',
      ]),
    ),
  ],

  scores: group('athlete', false, ['/qor-score-assistant', '/onboard/qor-score-assistant']),

  onboarding: [
    { path: '/onboard', audience: 'everybody', framed: false, leadsTo: /^\/login$/ },
    { path: '/onboard/onboard', audience: 'everybody', framed: false, leadsTo: /^\/login$/ },
    ...forNewMembers(['/basic-personal-info']),
    ...group('athlete', false, ['/basic-info', '/refer-coach']),
    ...group('everybody', false, ['/get-started', '/education-slider', '/education-slider/team', '/eu-consent']),
    ...entries(
      group('everybody', false, ['/sign-up', '/sign-up/daniel-okafor', '/VALKOR', '/valkor', '/onboard/sign-up']),
    ),
    ...group('athlete', false, ['/landing-page', '/onboard/landing-page', '/getting-started']),
    ...group('athlete', true, ['/onboard/getting-started']),
  ],

  'onboarding steps': [
    ...group('athlete', false, ['/connections']),
    ...forNewMembers([
      '/performance',
      '/performance/swim',
      '/performance/swim/auto',
      '/onboard/performance/bike/manual',
      '/onboard/performance/review',
    ]),
  ],

  pages: [
    ...group('everybody', false, [
      '/page-not-found',
      '/no/such/page',
      '/season-planner',
      '/coach/pages/terms-and-conditions',
      '/coach/pages/privacy-policy',
      '/dev/style-guide',
    ]),
    ...group('everybody', true, ['/pages/terms-and-conditions', '/pages/privacy-policy', '/wattrell']),
    ...group('athlete', true, ['/graph']),
  ],

  gamification: [
    ...group('everybody', false, ['/level-up', '/xp-bonus-notification']),
    ...group('everybody', true, ['/xp-bonuses/description']),
    { path: XP_PAGE, audience: 'athlete', framed: true, leadsTo: /\/weekly-summary$/ },
    ...group('athlete', true, [`${XP_PAGE}/fit-profile`, '/leaderboard', '/leaderboard/1', '/perks', '/perks/faq']),
  ],

  'season-planner': [
    ...group('athlete', true, [PLANNER, WEEK_PAGE, WEEK_LIST]),
    ...group('athlete', true, ['/coach/training-phase/weekly-summary', '/perks/training-phase']),
    { path: `${WEEK_PAGE}/weekly-progress-mobile`, audience: 'athlete', framed: true, leadsTo: /\/weekly-summary$/ },
  ],

  assessments: group('athlete', true, ['/training-intensities', '/assessments', '/threshold-history']),

  coaching: [
    { path: '/coaches/coach-profile', audience: 'athlete', framed: true },
    { path: '/coaches', audience: 'athlete', framed: true, leadsTo: /\/coach-profile$/ },
  ],

  diagnostics: [
    ...group('athlete', false, ['/weekly', '/fsr', '/qvx']),
    ...group('athlete', true, [
      '/swimform',
      '/genetics',
      '/genetics/navigator',
      '/genetics/connect',
      '/my-metrics/weekly',
      '/my-metrics/fsr',
      '/my-metrics/qvx',
    ]),
  ],

  profile: group('athlete', true, [
    SETTINGS,
    `${SETTINGS}/k2v`,
    `${SETTINGS}/athlete-profile-settings`,
    `${SETTINGS}/account-settings`,
    `${SETTINGS}/account-settings/change-password`,
    `${SETTINGS}/my-bikes`,
    '/user/mobile-settings',
  ]),

  preferences: group('athlete', true, [`${SETTINGS}/preferences`, '/season-planner/advance-schedule']),

  devices: group('athlete', true, [
    `${SETTINGS}/permissions/health-related-data`,
    `${SETTINGS}/permissions/daily-metric-tracking`,
    `${SETTINGS}/permissions/health-related-data-side-bar`,
    '/user/devices',
    '/user/devices/5',
    '/user/devices/8',
  ]),

  coach: group('coach', true, [
    '/coach',
    '/coach/coach-notifications',
    '/coach/coachProfile',
    '/coach/account',
    '/coach/coachAthletes',
    '/coach/coachCompensation',
    '/coach/coachProfile/change-password',
  ]),
};
