import { SETTINGS_PAGES } from '#core/constants/menus';
import type { DeviceStartResponse } from '#core/profile/account.records';
import { pathOf } from '#core/path-of';
import type { PlatformKey } from './vendors';

export interface Departure {
  /** As the platform gets it. */
  state: string;
  inApp: boolean;
  /** The page to return to, for the platforms that let us choose. */
  route?: string;
  /** The present page stays open with all that is unsaved on it. The new one returns to the same host. */
  inNewWindow?: boolean;
}

export interface Sites {
  /** The product's web application, to which platforms send the member back. */
  callback: string;
  /** Where this page came from. */
  own: string;
  /** Empty when there is no race-planning application. */
  vantrix: string;
  garminPage: string;
}

const DEVICES = SETTINGS_PAGES.devices;

function withQuery(page: string | undefined, query: Record<string, string | undefined>): string | undefined {
  if (!page || Object.values(query).includes(undefined)) return undefined;
  return page + (page.includes('?') ? '&' : '?') + String(new URLSearchParams(query as Record<string, string>));
}

/** The page on which the member agrees at a platform. Nothing when the back end's answer lacks a part of it. */
export function authorisationAddress(
  key: PlatformKey,
  start: DeviceStartResponse,
  { state, inApp, route }: Departure,
  sites: Sites,
): string | undefined {
  const base = sites.callback || sites.own;
  const path = route && pathOf(route);
  const redirect_uri = base + (path ?? DEVICES);
  const client = { client_id: start.client_id, response_type: 'code' };
  const garmin = (oauth_callback: string) =>
    withQuery(sites.garminPage, { oauth_callback, state, oauth_token: start.unauthorizedToken });

  switch (key) {
    case 'garmin':
      return garmin(redirect_uri);
    case 'garminhealth':
      return garmin((inApp ? base : sites.own) + (path ?? `${DEVICES}/5`));
    case 'garmintraining':
      return garmin((inApp ? base : sites.own) + (path ?? `${DEVICES}/8`));
    case 'strava': {
      const scope = 'activity:read_all,profile:read_all';
      return withQuery(start.stravaUrl, { ...client, approval_prompt: 'auto', scope, state, redirect_uri });
    }
    case 'polar':
      return start.polarUrl?.replace('polarAdd', encodeURIComponent(state));
    case 'mapmyride':
      return withQuery(start.mapMyRideUrl, { ...client, redirect_uri, state });
    case 'wahoo':
      return withQuery(start.wahooUrl, { ...client, redirect_uri: (sites.vantrix || base) + DEVICES, state });
    case 'fitbit':
      return withQuery(start.fitbitUrl, { state });
    case 'zwift':
      return withQuery(start.zwiftUrl, { state });
    case 'suunto':
      return withQuery(start.suuntoUrl, { ...client, state, redirect_uri });
    case 'coros':
      return withQuery(start.corosUrl, { ...client, state, redirect_uri });
  }
}
