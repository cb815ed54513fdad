import { environment } from '#environment';
import { browserWindow } from '#core/platform/browser-window';
import type { LocalstorageService } from '#core/session/localstorage.service';
import { PARTNER_PAGE, type PartnerApp, vendorNamed } from './vendors';

/** Finds a partner app by any spelling of its name. Returns TrainerRoad for any other name. */
export function partnerAppNamed(name: string): PartnerApp {
  const vendor = vendorNamed(name);
  return (vendor?.partner ? vendor : vendorNamed('trainerroad')) as PartnerApp;
}

/** Opens the app's page in a new window, or in place of this page in the phone's in-app browser. */
export function openPartnerPage({ key, partner }: PartnerApp, session: LocalstorageService): void {
  const standIn = `${environment.API_ENDPOINT || environment.KORVID_URL}${PARTNER_PAGE}/${key}`;
  const url = environment[partner.setting] || standIn;
  if (session.isInAppBrowser()) browserWindow.load(url);
  else browserWindow.open(url);
}
