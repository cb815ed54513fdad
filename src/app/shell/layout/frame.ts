import { USER_SETTINGS_MENU } from '#core/constants/menus';
import { MOBILE_SETTINGS_ROUTE, ONBOARD_GETTING_STARTED_ROUTE, ONBOARD_LANDING_ROUTE } from '#core/constants/routes';

export interface RouteFlags {
  nosidebar?: boolean;
  nomenu?: boolean;
  mobileUx?: boolean;
}

export interface Situation {
  /** The open page's address, without the query. */
  path: string;
  flags: RouteFlags;
  signedIn: boolean;
  coach: boolean;
  narrow: boolean;
}

/** Which parts of the frame surround the open page. */
export interface Frame {
  navigation: boolean;
  /** Whether the phone's frame is used. It stays when the window is widened, as long as the pages support it. */
  mobileUx: boolean;
  noMenu: boolean;
  sidebar: boolean;
  coachSidebar: boolean;
  header: boolean;
  settingsHeader: boolean;
  footerMenu: boolean;
}

const SETTINGS_PATHS = [MOBILE_SETTINGS_ROUTE, ...USER_SETTINGS_MENU.map(({ url }) => url)];

export function frameFor({ path, flags, signedIn, coach, narrow }: Situation, startedInMobile = false): Frame {
  const navigation = signedIn && (!flags.nosidebar || path === ONBOARD_GETTING_STARTED_ROUTE);
  // The menus of the phone's frame lead only to an athlete's pages, so a coach keeps the header and its panels.
  const mobile = !coach && (narrow || (startedInMobile && !!flags.mobileUx));
  const mobileUx = !!flags.mobileUx && mobile;
  const settingsHeader = signedIn && mobile && SETTINGS_PATHS.includes(path);
  const onboardLanding = signedIn && mobile && path === ONBOARD_LANDING_ROUTE;
  return {
    navigation,
    mobileUx,
    noMenu: !!flags.nomenu,
    sidebar: navigation && !coach && !mobileUx,
    coachSidebar: navigation && coach,
    header: navigation && !mobileUx && !settingsHeader,
    settingsHeader,
    footerMenu: (navigation && mobileUx) || settingsHeader || onboardLanding,
  };
}
