import { environment } from '#environment';
import { phoneShell } from '../outside/phone-shell';

export const getWindowWidth = (view: Window = window): number =>
  view.document.documentElement.clientWidth || view.innerWidth;

export const isMobileSafari = (): boolean => /iPad|iPhone/i.test(navigator.userAgent);

/** Newer iPads present themselves as a Mac with a touch screen. */
export const isIOS = (): boolean =>
  isMobileSafari() || (navigator.userAgent.includes('Mac') && navigator.maxTouchPoints > 2);

export const isTouchDevice = (): boolean => navigator.maxTouchPoints > 0;

/** For movement made by scripts; the style sheets see to their own. */
export const prefersReducedMotion = (): boolean => !!window.matchMedia?.('(prefers-reduced-motion: reduce)').matches;

/** Inside the packaged app, told by the host name of its web view. */
export const isiOSApp = (): boolean => location.hostname === environment.SHELL_HOST && phoneShell.isPresent;

/** The widgets' own tests: here the iOS app is told by the user agent. */
export const PlatformHelper = {
  getWindowWidth,
  isMobileSafari,
  isShell: (): boolean => phoneShell.isPresent,
  isiOSApp: (): boolean => isMobileSafari() && phoneShell.isPresent,
};
