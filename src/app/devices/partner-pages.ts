import { environment } from '#environment';
import { browserWindow } from '#core/platform/browser-window';
import { PARTNER_PAGE, type PartnerApp, vendorNamed } from './vendors';

/** Finds a partner app by any spelling of its name. Returns TrainerRoad for any other name. */
export function partnerAppNamed(name: string): PartnerApp {
  const vendor = vendorNamed(name);
  return (vendor?.partner ? vendor : vendorNamed('trainerroad')) as PartnerApp;
}

export function openPartnerPage({ key, partner }: PartnerApp): void {
  const standIn = `${environment.API_ENDPOINT || environment.KORVID_URL}${PARTNER_PAGE}/${key}`;
  browserWindow.open(environment[partner.setting] || standIn);
}
