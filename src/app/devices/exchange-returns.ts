import type { ParamMap } from '@angular/router';
import { parseOrKeep } from '#core/http/failures';
import type { AddDeviceRequest } from '#core/profile/account.records';
import { DeviceVendorId, type Platform, PLATFORMS, platformWithId, type Vendor } from './vendors';

/** What a platform puts into the address when it sends the member back. */
export const RETURN_PARAMETERS = [
  'state',
  'code',
  'scope',
  'oauth_token',
  'oauth_verifier',
  'error',
  'error_description',
];

/** The member has agreed at the platform. */
export interface Grant {
  vendor: Platform;
  state: string;
  request: AddDeviceRequest;
}

/** Whether an address may hold a return, for a page that opens the dialog which reads it. */
export const holdsReturn = (query: ParamMap): boolean => ['oauth_token', 'code', 'error'].some((key) => query.has(key));

/** Garmin's three connections are told apart by the path, every other platform by the start of its state. */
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

/** An exchange that was given up must not vouch for a link that is opened days later. */
const NOTE_LIFETIME_MS = 3_600_000;

/** What a start leaves in storage. The state is a fixed word, so only this ties a return to this browser. */
export const noteOfStart = ({ key }: Pick<Vendor, 'key'>, state: string): string =>
  JSON.stringify({ key, state, at: Date.now() });

export function isNoted(stored: string | null, { vendor, state }: Grant): boolean {
  const note = parseOrKeep(stored ?? '') as { key?: string; state?: string; at?: number } | null;
  // Garmin need not hand the state back.
  const hasSameState = note?.state === state || vendor.exchange.protocol === 'oauth1';
  return note?.key === vendor.key && hasSameState && Date.now() - Number(note.at) < NOTE_LIFETIME_MS;
}
