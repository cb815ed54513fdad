/**
 * What an installation can set for its build, each through an environment variable with the prefix KORVID_. If a third
 * party's setting is empty, its code isn't loaded, and a simple replacement is used instead.
 */
export const DEFAULT_SETTINGS = {
  /** The back end's address. If empty, the page's own address is used. */
  API_ENDPOINT: '',
  /** The web application's address. If empty, the page's own address is used. */
  KORVID_URL: '',
  DEVICES_CALLBACK_URL: '',
  RUNQOR_URL: '',
  VANTRIX_URL: '',
  /** A mail domain, such as "coaches.example". Coaches with an address there have their portal in RunQor. */
  RUNQOR_MAIL_DOMAIN: '',
  /** Further hosts, separated by commas, to which a link from outside may lead, such as those of device platforms. */
  TRUSTED_HOSTS: '',
  /** Further hosts, separated by commas, from which the page may load pictures, videos and data: "*.cdn.example". */
  CONTENT_HOSTS: '',
  /** Further hosts, separated by commas, from which a third party's script may load more code. */
  SCRIPT_HOSTS: '',
  /**
   * The address of Garmin's page "/oauthConfirm", on which a member allows the connection. If empty, the back end's
   * stand-in is used.
   */
  GARMIN_CONFIRM_URL: '',
  /** The page on which each partner app is connected. If empty, the back end's stand-in is used. */
  ROUVY_URL: '',
  TRAINERROAD_URL: '',
  QOR_CONNECT_URL: '',
  FULGAZ_URL: '',
  FUELIN_URL: '',
  FORM_URL: '',
  COMMUNITY_URL: '',
  COMMUNITY_STAGING_URL: '',
  STORE_URL: '',
  /** The store's codes for the perks of 5, 10 and 15 percent. They are the same for every member. */
  STORE_CODE_5: 'KORVID0005',
  STORE_CODE_10: 'KORVID0010',
  STORE_CODE_15: 'KORVID0015',
  /** The help desk's own site, with its knowledge base. */
  HELP_DESK_URL: '',
  /** The path, on the help desk's site, of the article about the swim form with a wide arm recovery. */
  LANE_LINE_ARTICLE: '',
  /** The web sites of the two makers of DNA tests whose files can be uploaded. */
  TWENTYTHREEANDME_URL: '',
  ANCESTRY_URL: '',
  POOL_SCHOOL_URL: '',
  WELCOME_VIDEO_URL: '',
  WELCOME_VIDEO_PHONE_URL: '',
  /** The video in the help on bike profiles. If empty, this help has no video. */
  BIKES_VIDEO_URL: '',
  COACH_CONNECT_URL: '/coaches',
  /**
   * The beginning of all profile addresses on each social network. If empty, coaches' profiles have no link to that
   * network.
   */
  FACEBOOK_URL: '',
  LINKEDIN_URL: '',
  TWITTER_URL: '',
  INSTAGRAM_URL: '',
  TIKTOK_URL: '',
  COMPANY_NAME: 'Korvid',
  TERMS_URL: '/pages/terms-and-conditions',
  PRIVACY_URL: '/pages/privacy-policy',
  /** The article about the partner athlete on the public web site, and his picture. */
  THALOR_ARTICLE_URL: '',
  THALOR_PICTURE_URL: 'assets/img/svg/thalor.svg',
  /** The article about training stress on the public web site. */
  STRESS_ARTICLE_URL: '',
  /** The help on training intensities: the address of its video, and those of the help desk's articles. */
  INTENSITIES_VIDEO_URL: '',
  SWIM_ASSESSMENT_ARTICLE_URL: '',
  BIKE_ASSESSMENT_ARTICLE_URL: '',
  RUN_ASSESSMENT_ARTICLE_URL: '',
  CALVENT_ARTICLE_URL: '',
  /** The operator's postal address, for the privacy policy. */
  COMPANY_STREET: '1 Example Street',
  COMPANY_CITY: 'Example City, ST 00000',
  /**
   * The address below which the sign-in and onboarding pages find the folders "video" and "img/banners". If empty, the
   * pages draw their own art.
   */
  ARTWORK_URL: '',
  SUPPORT_EMAIL: 'support@korvid.example',
  /** The host name under which the phone app's web view serves the page. */
  SHELL_HOST: 'localhost',
  HELP_DESK_SCRIPT: '',
  IDENTITY_SCRIPT: '',
  /**
   * The address of the identity check's API. The page gets it from the back end, but the content security policy allows
   * only hosts that are named in these settings.
   */
  IDENTITY_API_URL: '',
  MONITORING_SCRIPT: '',
  RECORDING_SCRIPT: '',
  RECORDING_ORGANISATION: '',
  /** The address of a tag manager's container, with its id. */
  TAG_MANAGER_SCRIPT: '',
  /** The address of a tracking pixel, with the account's id. Requesting it reports a page view to a social network. */
  TRACKING_PIXEL_URL: '',
  MAPS_KEY: '',
  /** Videos from this domain are shown in a frame, with that site's own player. */
  VIDEO_HOST: '',
};

export type Settings = typeof DEFAULT_SETTINGS;

/** The addresses to which a path is added just as they are set. A slash at their end is therefore taken off. */
export const BASE_ADDRESSES: (keyof Settings)[] = [
  'API_ENDPOINT',
  'KORVID_URL',
  'DEVICES_CALLBACK_URL',
  'RUNQOR_URL',
  'VANTRIX_URL',
  'STORE_URL',
  'ARTWORK_URL',
];
