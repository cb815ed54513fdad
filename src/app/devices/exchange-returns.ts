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

/** A platform's return after the member has agreed to the connection. */
export interface Grant {
  vendor: Platform;
  state: string;
  request: AddDeviceRequest;
}

/** Whether the query may contain a platform's return, for a page that must then open the dialog to complete it. */
export const holdsReturn = (query: ParamMap): boolean => ['oauth_token', 'code', 'error'].some((key) => query.has(key));

/** Finds a platform's return in the query. The path identifies Garmin's connections, the state any other platform. */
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

/** How long a return counts as started here. An abandoned exchange must not make a link trusted days later. */
const NOTE_LIFETIME_MS = 3_600_000;

/**
 * Returns the note to store when an exchange starts. The state is a fixed word, so only this note shows that a return
 * was started in this browser.
 */
export const noteOfStart = ({ key }: Pick<Vendor, 'key'>, state: string): string =>
  JSON.stringify({ key, state, at: Date.now() });

export function isNoted(stored: string | null, { vendor, state }: Grant): boolean {
  const note = parseOrKeep(stored ?? '') as { key?: string; state?: string; at?: number } | null;
  // Garmin need not return the state.
  const hasSameState = note?.state === state || vendor.exchange.protocol === 'oauth1';
  return note?.key === vendor.key && hasSameState && Date.now() - Number(note.at) < NOTE_LIFETIME_MS;
}
