import { environment } from '#environment';
import { browserWindow } from '#core/platform/browser-window';
import { PARTNER_PAGE, type PartnerApp, vendorNamed } from './vendors';

/** By any spelling. A name that is no partner app's stands for TrainerRoad. */
export function partnerAppNamed(name: string): PartnerApp {
  const vendor = vendorNamed(name);
  return (vendor?.partner ? vendor : vendorNamed('trainerroad')) as PartnerApp;
}

export function openPartnerPage({ key, partner }: PartnerApp): void {
  const standIn = `${environment.API_ENDPOINT || environment.KORVID_URL}${PARTNER_PAGE}/${key}`;
  browserWindow.open(environment[partner.setting] || standIn);
}
