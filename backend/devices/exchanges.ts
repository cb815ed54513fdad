import { randomUUID } from 'node:crypto';
import type { DevicePermission, DeviceStartResponse } from '#core/profile/account.records';
import type { LanguageCode } from '#core/profile/profile.records';
import { CONSENT_PAGE, type Platform, type PlatformKey, platformWithId } from '#devices/vendors';
import { refuse } from '../kit/answers.ts';
import type { Context } from '../kit/context.ts';
import { type Fields, numberIn } from '../kit/fields.ts';
import type { Store, Table } from '../kit/store.ts';

const NOT_CONNECTED = {
  en: (name: string) => `${name} could not be connected. Please try again.`,
  es: (name: string) => `No se ha podido conectar ${name}. Inténtalo de nuevo.`,
  de: (name: string) => `${name} konnte nicht verbunden werden. Bitte versuche es noch einmal.`,
};

const LIFETIME_MS = 15 * 60_000;
/** How many exchanges of a member can be open, for example in several windows. Starting another one ends the oldest. */
const MOST_AT_ONCE = 5;

/** An ongoing process in which a member authorises a connection to a platform. */
export interface Exchange {
  /** Identifies the exchange on the consent page. The ticket alone isn't enough to connect. */
  ticket: string;
  athleteId: number;
  vendorId: number;
  expires: number;
  /** The token secret or code verifier that was returned at the start. It must be sent again to end the exchange. */
  proof?: string;
  /** What the member has agreed to. Missing until the member answers. */
  grant?: { code: string; permissions: DevicePermission[] };
}

const exchanges: Table<Exchange> = {
  name: 'device-exchanges',
  id: ({ ticket }) => ticket,
  owner: ({ athleteId }) => athleteId,
  order: ({ expires }) => new Date(expires).toISOString(),
};

type Start = (page: string, ticket: string) => DeviceStartResponse;
const withRequestToken: Start = (_page, ticket) => ({
  unauthorizedToken: ticket,
  unauthorizedTokenSecret: randomUUID(),
});

/**
 * For each platform, creates the answer to the request that starts an exchange. The ticket is in the field that the
 * client passes on to the platform's page.
 */
const STARTS: Record<PlatformKey, Start> = {
  garmin: withRequestToken,
  polar: (page, ticket) => ({ polarUrl: `${page}?client_id=${ticket}&state=polarAdd` }),
  strava: (stravaUrl, client_id) => ({ stravaUrl, client_id }),
  garminhealth: withRequestToken,
  garmintraining: withRequestToken,
  mapmyride: (mapMyRideUrl, client_id) => ({ mapMyRideUrl, client_id }),
  wahoo: (page, client_id) => ({ wahooUrl: `${page}?scope=workouts`, client_id }),
  suunto: (suuntoUrl, client_id) => ({ suuntoUrl, client_id }),
  fitbit: (page, ticket) => ({ fitbitUrl: `${page}?client_id=${ticket}` }),
  zwift: (page, ticket) => ({ zwiftUrl: `${page}?client_id=${ticket}` }),
  coros: (corosUrl, client_id) => ({ corosUrl, client_id }),
};

export const knownPlatform = (id: number): Platform => platformWithId(id) ?? refuse('This platform is not known.', 404);

export function beginExchange({ store, now, backendUrl }: Context, athleteId: number, vendorId: number) {
  const ticket = randomUUID();
  const { key, exchange } = knownPlatform(vendorId);
  const start = {
    ...STARTS[key](backendUrl() + CONSENT_PAGE, ticket),
    ...(exchange.needsCodeVerifier && { codeVerifier: randomUUID() }),
  };
  for (const old of store.ownedBy(exchanges, athleteId).slice(0, 1 - MOST_AT_ONCE)) dropExchange(store, old);
  const proof = start.unauthorizedTokenSecret ?? start.codeVerifier;
  store.put(exchanges, { ticket, athleteId, vendorId, proof, expires: now().getTime() + LIFETIME_MS });
  return start;
}

/** Returns the exchange with this ticket if it still waits for the member's answer. */
export function undecidedExchange({ store, now }: Context, ticket: string): Exchange | undefined {
  const exchange = store.get(exchanges, ticket);
  return exchange && !exchange.grant && exchange.expires > now().getTime() ? exchange : undefined;
}

/** Stores what the member has agreed to. Returns the code for ending the exchange, which Garmin calls the verifier. */
export function grantExchange({ store, now }: Context, exchange: Exchange, permissions: DevicePermission[]): string {
  const code = randomUUID();
  store.put(exchanges, { ...exchange, grant: { code, permissions }, expires: now().getTime() + LIFETIME_MS });
  return code;
}

export const dropExchange = (store: Store, { ticket }: Exchange): void => store.remove(exchanges, ticket);

/**
 * Ends an exchange, and returns what the member has agreed to. A code works once, and only for the member and the
 * platform with which the exchange was started.
 */
export function endExchange({ store, now }: Context, athleteId: number, request: Fields, language: LanguageCode) {
  const vendorId = numberIn(request, 'deviceId');
  const vendor = knownPlatform(vendorId);
  const hasToken = vendor.exchange.protocol === 'oauth1';
  const [code, proof] = hasToken ? ['verifier', 'oauthSecret'] : ['code', 'codeVerifier'];
  const exchange = store.ownedBy(exchanges, athleteId).find(({ grant }) => grant && grant.code === request[code]);

  const isGood =
    exchange?.vendorId === vendorId &&
    exchange.expires > now().getTime() &&
    (!exchange.proof || exchange.proof === request[proof]) &&
    (!hasToken || exchange.ticket === request['authorizedToken']);
  if (!isGood) refuse(NOT_CONNECTED[language](vendor.name));
  dropExchange(store, exchange);
  return { vendor, permissions: exchange.grant!.permissions };
}
