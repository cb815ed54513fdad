import { DEFAULT_SETTINGS, type Settings } from './settings';

/** The installation's settings, which the build inserts. */
declare const KORVID_SETTINGS: Partial<Settings>;

export interface Environment extends Settings {
  production: boolean;
  platform: 'mobile' | 'pwa';
  isNewMobileUXEnabled: boolean;
  /** Whether pages before sign-in follow the browser's language, and new members can choose a language. */
  isTranslationEnabled: boolean;
  isCircleIntegrationEnabled: boolean;
  /** Whether the menus link to the community's production site. Otherwise, they link to its staging site. */
  isProduction: boolean;
}

const settings = { ...DEFAULT_SETTINGS, ...KORVID_SETTINGS };

export const SHARED: Omit<Environment, 'platform'> = {
  ...settings,
  KORVID_URL: settings.KORVID_URL || location.origin,
  DEVICES_CALLBACK_URL: settings.DEVICES_CALLBACK_URL || settings.KORVID_URL || location.origin,
  production: true,
  isNewMobileUXEnabled: true,
  isTranslationEnabled: false,
  isCircleIntegrationEnabled: true,
  isProduction: true,
};
