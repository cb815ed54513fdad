import { COACH_CONNECT_URL, MOBILE_BREAKPOINT } from './constants/app-constants';
import { ONBOARD_GETTING_STARTED_ROUTE, ONBOARD_LANDING_ROUTE } from './constants/routes';
import { serverMessageOf } from './http/failures';
import { TranslateHolder } from './language/translate-holder';
import { helpDesk } from './outside/help-desk';
import { browserWindow } from './platform/browser-window';
import { getWindowWidth } from './platform/platform';
import { isWeightInRange, WEIGHT_RANGES, YOUNGEST_AGE } from './profile/body-measures';
import type { AthleteProfile } from './profile/profile.records';
import { escapeHtml, trimTrailingSpacesAndPeriod } from './text';
import { ageOn, dayOf, toDate, today, weekOf } from './time/days';

const KEY_REQUESTS =
  /schedule\/(dayDetails|multiweek|multi-week-schedule)|season\/plans|coach\/(coachAthletes|athletes)/;

export const CommonUtils = {
  /** Returns the server's error message as escaped HTML, with `<br/>` for line breaks, or "Error" if there is none. */
  getErrorMessage: (failure: unknown): string =>
    escapeHtml(serverMessageOf(failure) ?? 'Error').replaceAll('\n', '<br/>'),

  /** Whether the window is as narrow as a phone's right now. Templates use `ViewportService`, which follows changes. */
  isMobile: (): boolean => getWindowWidth() < MOBILE_BREAKPOINT,

  /**
   * Returns the message for an invalid weight, or undefined for a valid one. Decimals are ignored: 450.9 lbs is within
   * a limit of 450 lbs.
   */
  validateWieght(system: string, value: string | number | null | undefined, emptyMessage: string): string | undefined {
    if (!value) return emptyMessage;
    if (system !== 'standard' && system !== 'metric') return undefined;
    if (isWeightInRange(Math.trunc(Number(value)), system)) return undefined;
    const range = WEIGHT_RANGES[system];
    const lead = TranslateHolder.instant('profile.validationMsg.weightRangeValidationError');
    return `${lead} ${range.min} ${range.unit} & ${range.max} ${range.unit}`;
  },

  isAgeBelow16: (dateOfBirth: Date): boolean => ageOn(today(), dayOf(dateOfBirth)) < YOUNGEST_AGE,

  generateWeekFromDate: (date: Date): Date[] => weekOf(dayOf(date)).map(toDate),

  addDaysToDate(date: Date, days: number): Date {
    const moved = new Date(date);
    moved.setDate(moved.getDate() + days);
    return moved;
  },

  trimTrailingSpacesAndPeriod,

  toLowerCase: (text: string | null | undefined): string => text?.toLowerCase() ?? '',

  getAtleteAssignedCoachId: (profile?: Partial<AthleteProfile>): number => profile?.coach?.coachId ?? -1,

  /** Whether a request to this URL makes the application check for a new version of itself. */
  isKeyAPI: (url: string): boolean => KEY_REQUESTS.test(url),

  redirectToCoachConnect: (): void => browserWindow.open(COACH_CONNECT_URL),

  openSupport: (): void => helpDesk.open(),
};

export const getOnboardingRoute = (): string =>
  CommonUtils.isMobile() ? ONBOARD_LANDING_ROUTE : ONBOARD_GETTING_STARTED_ROUTE;

export const openCoachConnect = (): void => browserWindow.open(COACH_CONNECT_URL, '_system');
