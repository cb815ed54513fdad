import type { ParamMap } from '@angular/router';
import { parseOrKeep } from '#core/http/failures';
import type { AddDeviceRequest } from '#core/profile/account.records';
import { DeviceVendorId, type Platform, PLATFORMS, platformWithId, type Vendor } from './vendors';

/** The query parameters with which platforms send the member back. */
export const RETURN_PARAMETERS = [
  'state',
  'code',
  'scope',
  'oauth_token',
  'oauth_verifier',
  'error',
  'error_description',
];

/** What the URL contains when a platform sends back a member who has agreed to the connection. */
export interface Grant {
  vendor: Platform;
  state: string;
  request: AddDeviceRequest;
}

/**
 * Whether a platform may have sent the member back with this query. The page must then open the dialog that completes
 * the connection.
 */
export const holdsReturn = (query: ParamMap): boolean => ['oauth_token', 'code', 'error'].some((key) => query.has(key));

/**
 * Reads what a platform has added to the URL. Garmin's connections are identified by the path, all others by the
 * `state`.
 */
export function returnIn(query: ParamMap, path: string): Grant | 'refused' | undefined {
  const [authorizedToken, verifier, code] = [query.get('oauth_token'), query.get('oauth_verifier'), query.get('code')];
  const state = query.get('state') ?? '';

  if (authorizedToken && verifier) {
    const id = /^\/user\/devices\/([^/]+)/.exec(path)?.[1];
    const vendor = platformWithId(id ?? DeviceVendorId.GARMIN);
    if (vendor?.exchange.protocol !== 'oauth1') return undefined;
    return { vendor, state, request: { deviceId: vendor.exchange.id, authorizedToken, verifier } };
  }
  if (code) {
    const vendor = PLATFORMS.find(
      ({ exchange }) => exchange.protocol === 'oauth2' && state.startsWith(exchange.stateStart),
    );
    return vendor && { vendor, state, request: { deviceId: vendor.exchange.id, code } };
  }
  return query.has('error') ? 'refused' : undefined;
}

/**
 * How long after its start a connection can be completed without asking the member. The limit keeps a stranger's link
 * from being trusted days after the member has abandoned a connection.
 */
const NOTE_LIFETIME_MS = 3_600_000;

/**
 * Returns the note to store when a connection is started. The `state` is a fixed word that anybody can know, so only
 * this note shows that the connection was started in this browser.
 */
export const noteOfStart = ({ key }: Pick<Vendor, 'key'>, state: string): string =>
  JSON.stringify({ key, state, at: Date.now() });

export function isNoted(stored: string | null, { vendor, state }: Grant): boolean {
  const note = parseOrKeep(stored ?? '') as { key?: string; state?: string; at?: number } | null;
  // Garmin, the only platform with OAuth 1, may omit the state.
  const hasSameState = note?.state === state || vendor.exchange.protocol === 'oauth1';
  return note?.key === vendor.key && hasSameState && Date.now() - Number(note.at) < NOTE_LIFETIME_MS;
}
