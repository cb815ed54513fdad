import { environment } from '#environment';
import type { LanguageCode } from '../profile/profile.records';

/** Below this window width, in pixels, the layout is that of a phone. */
export const MOBILE_BREAKPOINT = 576;
/** Below this window width, in pixels, the layout is that of a phone or a tablet. */
export const TABLET_BREAKPOINT = 1240;
/** Below this window width, in pixels, there is no room for the sidebar. */
export const SIDEBAR_BREAKPOINT = 768;
export const SIDEBAR_COLLAPSE_WIDTH = 1600;

export const DEBOUNCE_MS = 750;
export const EDIT_DEBOUNCE_MS = 1000;
/** After this time, the member no longer has to wait for a write: a message says that it is still running. */
export const SLOW_WRITE_MS = 10_000;
/** How long a save waits for the page to reload its data. After that, the reload continues in the background. */
export const LONGEST_RELOAD_MS = 3000;
export const MIN_TRACKPOINTS_FOR_MAP = 10;
export const SEASON_WEEKS_PER_ROW = 12;
export const SEASON_WEEKS_PER_ROW_MOBILE = 6;
export const EU_CONSENT_AGREED = 1;

export const DEFAULT_PROFILE_IMAGE = '../assets/img/svg/icons/profile-icon.svg';
export const COACH_CONNECT_URL = environment.COACH_CONNECT_URL;
export const DEFAULT_ERROR_MESSAGE = `Something went wrong. Please try again later. If the problem persists please contact support ${environment.SUPPORT_EMAIL}`;

export const SUPPORTED_LANGUAGE_CODES: readonly LanguageCode[] = ['en', 'es', 'de'];
export const LANGUAGE_OPTIONS = [
  { text: 'English', value: 'en' },
  { text: 'Spanish', value: 'es' },
  { text: 'German', value: 'de' },
] as const;

export const DATEPICKER_CONFIG = { dateInputFormat: 'MMMM D, YYYY', showWeekNumbers: false } as const;
export const TIME_MASK_PATTERNS = { '0': { pattern: /\d/ }, a: { pattern: /[apm]/i } };
export const EMAIL_REGEX = /^[\w+.-]+@(\[(\d{1,3}\.){3}|([a-zA-Z\d-]+\.)+)([a-zA-Z]{2,}|\d{1,3})]?$/;
export const PASSWORD_REGEX = /^(?=.*[A-Z])(?=.*\d).+$/;

/** The regular expressions check only the format: 31 February passes. */
export const DateFormats = {
  DATE_FORMAT_MDY: 'MM/DD/YYYY',
  DATE_FORMAT_DMY: 'DD/MM/YYYY',
  DEFAULT_DATE_FORMAT: 'MM/DD/YYYY',
  DATE_FORMAT_ISO_DAY: 'yyyy-MM-DD',
  DATE_MASK_MDY: 'm0/d0/0000',
  DATE_MASK_DMY: 'd0/m0/0000',
  DATE_REGEX_MDY: /^(0[1-9]|1[0-2])\/(0[1-9]|[12]\d|3[01])\/[12]\d{3}$/,
  DATE_REGEX_DMY: /^(0[1-9]|[12]\d|3[01])\/(0[1-9]|1[0-2])\/[12]\d{3}$/,
} as const;

/** The paths of some requests, relative to "/athletesvcs/athlete/". */
export const ApiPaths = {
  coachPhotos: 'coach/photos',
  coachAthletes: 'coach/athletes',
  swimFormGet: 'swimform/get',
  swimFormSave: 'swimform/save',
  swimForm: 'swimform/',
  saveProfile: 'user/saveprofile',
  sessions: 'sessions/',
} as const;

export const RACE_DIVISIONS = [
  { name: 'Physically Challenged', value: 'pc', translateKey: 'profile.vantrixDivision.physicallyChallenged' },
  { name: 'Age Group', value: 'ag', translateKey: 'profile.vantrixDivision.ageGroup' },
  { name: 'Professional', value: 'pro', translateKey: 'profile.vantrixDivision.professional' },
] as const;

export const TOUR_HIGHLIGHT_COLORS = ['#B01FD1', '#D6616E', '#D6616E', '#FA9F0F'];
export const TOUR_HIGHLIGHT_GLOWS = [
  '0px 0px 12px 6px rgba(174, 28, 214, 0.44)',
  '0px 0px 12px 6px rgba(199, 70, 150, 0.44)',
  '0px 0px 12px 6px rgba(226, 117, 79, 0.44)',
  '0px 0px 12px 6px rgba(255, 169, 1, 0.44)',
];

export const AddRaceStatus = { SUBMITTED: 'submitted', COMPLETED: 'completed', CLOSE: 'close' } as const;

export const XpBonusLabels = {
  BONUS_UNICORN: 'Unicorn',
  BONUS_PEGASUS: 'Pegasus',
  BONUS_PEGACORN: 'Pegacorn',
  PONICORN: 'Ponicorn',
  BONUS_NARWHAL: 'Narwhal',
} as const;

export const EDITOR_TOOLBAR = [
  ['bold', 'italic', 'underline', 'strike'],
  [{ list: 'ordered' }, { list: 'bullet' }],
  [{ header: [1, 2, 3, 4, 5, 6, false] }],
  [{ align: [] }],
  ['link'],
];
