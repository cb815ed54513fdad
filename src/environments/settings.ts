/**
 * What an installation may set when it builds, each through the variable KORVID_ plus its name.
 * An outside party whose setting is empty is not loaded; its plain side takes over.
 */
export const DEFAULT_SETTINGS = {
  /** Empty: the back end answers where the page came from. */
  API_ENDPOINT: '',
  /** Empty: where the page came from. */
  KORVID_URL: '',
  DEVICES_CALLBACK_URL: '',
  RUNQOR_URL: '',
  VANTRIX_URL: '',
  /** Coaches whose e-mail address is of this domain have their portal in the running app. */
  RUNQOR_MAIL_DOMAIN: '',
  /** Further hosts, separated by commas, that a link from outside may lead to, such as the device platforms'. */
  TRUSTED_HOSTS: '',
  /** Further hosts, separated by commas, that the page may load pictures, videos and data from: "*.cdn.example". */
  CONTENT_HOSTS: '',
  /** The same for code, where an outside party's script loads more of it from other hosts. */
  SCRIPT_HOSTS: '',
  /** Garmin's page "/oauthConfirm". Empty: the back end's stand-in. */
  GARMIN_CONFIRM_URL: '',
  /** The page on which each partner app is connected. Empty: the back end's stand-in. */
  ROUVY_URL: '',
  TRAINERROAD_URL: '',
  QOR_CONNECT_URL: '',
  FULGAZ_URL: '',
  FUELIN_URL: '',
  FORM_URL: '',
  COMMUNITY_URL: '',
  COMMUNITY_STAGING_URL: '',
  STORE_URL: '',
  /** The store's codes for the perks of 5, 10 and 15 percent, the same for every member. */
  STORE_CODE_5: 'KORVID0005',
  STORE_CODE_10: 'KORVID0010',
  STORE_CODE_15: 'KORVID0015',
  /** The help desk's own site, with its knowledge base. */
  HELP_DESK_URL: '',
  /** The path, below that site, of the article about the swim form with a wide arm recovery. */
  LANE_LINE_ARTICLE: '',
  /** The web sites of the two makers of DNA tests whose files can be uploaded. */
  TWENTYTHREEANDME_URL: '',
  ANCESTRY_URL: '',
  POOL_SCHOOL_URL: '',
  WELCOME_VIDEO_URL: '',
  WELCOME_VIDEO_PHONE_URL: '',
  /** Empty: the help on bike profiles is text alone. */
  BIKES_VIDEO_URL: '',
  COACH_CONNECT_URL: '/coaches',
  /** Where the profiles of each social network begin. Empty: a coach's profile does not link to it. */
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
  /** The help on training intensities: the player's address of its video, and the help desk's articles. */
  INTENSITIES_VIDEO_URL: '',
  SWIM_ASSESSMENT_ARTICLE_URL: '',
  BIKE_ASSESSMENT_ARTICLE_URL: '',
  RUN_ASSESSMENT_ARTICLE_URL: '',
  CALVENT_ARTICLE_URL: '',
  /** The operator's postal address, for the privacy policy. */
  COMPANY_STREET: '1 Example Street',
  COMPANY_CITY: 'Example City, ST 00000',
  /** Where the folders "video" and "img/banners" of the onboarding pages are. Empty: those pages draw their own. */
  ARTWORK_URL: '',
  SUPPORT_EMAIL: 'support@korvid.example',
  /** The host name under which the phone app's web view serves the page. */
  SHELL_HOST: 'localhost',
  HELP_DESK_SCRIPT: '',
  IDENTITY_SCRIPT: '',
  /** The back end names this address with each check; set here, it is one that the page may call. */
  IDENTITY_API_URL: '',
  MONITORING_SCRIPT: '',
  RECORDING_SCRIPT: '',
  RECORDING_ORGANISATION: '',
  /** The address of a tag manager's container, with its id. */
  TAG_MANAGER_SCRIPT: '',
  /** The picture, with the account's id, whose request reports a page view to a social network. */
  TRACKING_PIXEL_URL: '',
  MAPS_KEY: '',
  /** The domain whose videos play in the host's own frame. */
  VIDEO_HOST: '',
};

export type Settings = typeof DEFAULT_SETTINGS;
