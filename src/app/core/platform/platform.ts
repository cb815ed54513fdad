import { environment } from '#environment';
import { phoneShell } from '../outside/phone-shell';

export const getWindowWidth = (view: Window = window): number =>
  view.document.documentElement.clientWidth || view.innerWidth;

export const isMobileSafari = (): boolean => /iPad|iPhone/i.test(navigator.userAgent);

/** Newer iPads identify themselves as a Mac with a touch screen. */
export const isIOS = (): boolean =>
  isMobileSafari() || (navigator.userAgent.includes('Mac') && navigator.maxTouchPoints > 2);

export const isTouchDevice = (): boolean => navigator.maxTouchPoints > 0;

/** Whether the application was opened from its icon on the home screen. Older iPhones only set `standalone`. */
export const isInstalled = (): boolean =>
  !!window.matchMedia?.('(display-mode: standalone)').matches || !!(navigator as { standalone?: boolean }).standalone;

/**
 * Whether the member prefers reduced motion. For animations by scripts: the style sheets check this setting themselves.
 */
export const prefersReducedMotion = (): boolean => !!window.matchMedia?.('(prefers-reduced-motion: reduce)').matches;

/**
 * Whether this is the phone app, served under `SHELL_HOST`. Meant for the iOS app, but also true on Android if the host
 * name is the same there.
 */
export const isiOSApp = (): boolean => location.hostname === environment.SHELL_HOST && phoneShell.isPresent;

/** Some of this file's checks in one object, for widgets. Here, `isiOSApp` recognises the iOS app by its user agent. */
export const PlatformHelper = {
  getWindowWidth,
  isMobileSafari,
  isShell: (): boolean => phoneShell.isPresent,
  isiOSApp: (): boolean => isMobileSafari() && phoneShell.isPresent,
};
