/** Who gets the page. The others end on the login page or on their own start page. */
export type Audience = 'everybody' | 'athlete' | 'coach';

export interface Address {
  path: string;
  audience: Audience;
  /** Whether a member sees it inside the navigation. */
  framed: boolean;
  /** Where the page leads by itself, if it does. */
  leadsTo?: RegExp;
}

const PLANNER = '/season-planner/training-phase';
const SETTINGS = '/user/user-profile';
export const HOME = `${PLANNER}/weekly-calendar/single-day`;
export const DAY_PAGE = `${PLANNER}/weekly-summary/daily-workout`;
/** A phone stays on the home page; a wider window goes on to today's workout. */
export const START = /\/(single-day|daily-workout)$/;

function group(audience: Audience, framed: boolean, paths: string[]): Address[] {
  return paths.map((path) => ({ path, audience, framed }));
}

export const ADDRESSES: Address[] = [
  { path: '/', audience: 'athlete', framed: true, leadsTo: START },
  { path: '/dashboard', audience: 'athlete', framed: true, leadsTo: START },
  { path: '/auth-redirect', audience: 'athlete', framed: true, leadsTo: START },
  { path: HOME, audience: 'athlete', framed: true, leadsTo: START },
  { path: '/sign-in', audience: 'everybody', framed: false, leadsTo: /^\/login$/ },

  ...group('everybody', false, [
    '/login',
    '/onboard/login',
    '/forgot-password',
    '/onboard',
    '/get-started',
    '/landing-page',
    '/sign-up',
    '/sign-up/daniel-okafor',
    '/education-slider',
    '/education-slider/team',
    '/basic-personal-info',
    '/connections',
    '/performance',
    '/performance/swim',
    '/performance/swim/auto',
    '/eu-consent',
    '/refer-coach',
    '/VALKOR',
    '/valkor',
    '/basic-info',
    '/qor-score-assistant',
    '/getting-started',
    '/onboard/sign-up',
  ]),
  ...group('everybody', false, [
    '/regconfirm',
    '/device-redirect',
    '/coach-athlete-login',
    '/email-sent',
    '/page-not-found',
    '/no/such/page',
    '/season-planner',
    '/coach/pages/terms-and-conditions',
    '/coach/pages/privacy-policy',
    '/dev/style-guide',
  ]),
  ...group('everybody', true, [
    '/pages/terms-and-conditions',
    '/pages/privacy-policy',
    '/wattrell',
    '/onboard/getting-started',
  ]),

  ...group('everybody', false, ['/level-up', '/xp-bonus-notification']),
  ...group('everybody', true, ['/xp-bonuses/description']),

  ...group('athlete', false, ['/weekly', '/fsr', '/qvx']),
  ...group('athlete', true, [
    DAY_PAGE,
    PLANNER,
    `${PLANNER}/weekly-summary`,
    `${PLANNER}/weekly-summary-mobile`,
    `${PLANNER}/weekly-summary/weekly-xp-progress-mobile`,
    `${PLANNER}/weekly-summary/weekly-xp-progress-mobile/fit-profile`,
    `${PLANNER}/weekly-summary/weekly-progress-mobile`,
    '/season-planner/add-race',
    '/season-planner/advance-schedule',
    '/coach/training-phase/weekly-summary',
    '/leaderboard',
    '/leaderboard/1',
    '/training-intensities',
    '/assessments',
    '/threshold-history',
    '/coaches',
    '/coaches/coach-profile',
    '/swimform',
    '/graph',
    '/genetics',
    '/genetics/navigator',
    '/genetics/connect',
    '/perks',
    '/perks/faq',
    '/my-metrics/weekly',
    '/my-metrics/fsr',
    '/my-metrics/qvx',
    SETTINGS,
    `${SETTINGS}/k2v`,
    `${SETTINGS}/athlete-profile-settings`,
    `${SETTINGS}/account-settings`,
    `${SETTINGS}/account-settings/change-password`,
    `${SETTINGS}/preferences`,
    `${SETTINGS}/my-bikes`,
    `${SETTINGS}/permissions/health-related-data`,
    `${SETTINGS}/permissions/daily-metric-tracking`,
    `${SETTINGS}/permissions/health-related-data-side-bar`,
    '/user/devices',
    '/user/devices/5',
    '/user/devices/8',
    '/user/mobile-settings',
  ]),

  ...group('coach', true, [
    '/coach',
    '/coach/coach-notifications',
    '/coach/coachProfile',
    '/coach/account',
    '/coach/coachAthletes',
    '/coach/coachCompensation',
    '/coach/coachProfile/change-password',
  ]),
];
