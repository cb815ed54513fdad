import { SETTINGS_PAGES } from '#core/constants/menus';
import type { DeviceStartResponse } from '#core/profile/account.records';
import { pathOf } from '#core/path-of';
import type { PlatformKey } from './vendors';

export interface Departure {
  /**
   * The OAuth parameter `state`. `ExchangeStarter` converts it with `stateToSend` before it builds the platform's URL.
   */
  state: string;
  inApp: boolean;
  /** The page to which the platform sends the member back. Ignored for platforms with a fixed return address. */
  route?: string;
  /**
   * Whether to open the platform's page in a new window, so that this page keeps its unsaved input. Platforms without a
   * fixed return address then send the member back to the origin of this page. Ignored in the phone app.
   */
  inNewWindow?: boolean;
}

export interface Sites {
  /** The origin to which most platforms send the member back. If it is empty, `own` is used. */
  callback: string;
  /** The origin of this page. */
  own: string;
  /** The origin of the race-planning application. Empty if there is none. */
  vantrix: string;
  garminPage: string;
}

const DEVICES = SETTINGS_PAGES.devices;

function withQuery(page: string | undefined, query: Record<string, string | undefined>): string | undefined {
  if (!page || Object.values(query).includes(undefined)) return undefined;
  return page + (page.includes('?') ? '&' : '?') + String(new URLSearchParams(query as Record<string, string>));
}

/** Returns the URL of a platform's consent page, or undefined if the back end's answer lacks a part of it. */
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
