import { randomUUID } from 'node:crypto';
import type { DeviceConnection, DeviceStartResponse } from '#core/profile/account.records';
import { type DeviceVendorKey, vendorWithId } from '#devices/vendors';
import { refuse } from '../kit/answers.ts';
import type { Context } from '../kit/context.ts';
import { type Fields, numberIn, optional, textIn, writingIn } from '../kit/fields.ts';
import type { Router } from '../kit/router.ts';
import type { Table } from '../kit/store.ts';

/** Stands in for the authorisation page of every platform: it agrees at once and sends the member back. */
const PAGE = '/athletesvcs/athlete/device/oauthConfirm';
const LIFETIME_MS = 15 * 60_000;

type Start = (page: string, ticket: string) => DeviceStartResponse;
const withRequestToken: Start = (_page, ticket) => ({
  unauthorizedToken: ticket,
  unauthorizedTokenSecret: randomUUID(),
});

/** The ticket travels in whichever field the client passes on to the platform's page. */
const STARTS: Partial<Record<DeviceVendorKey, Start>> = {
  garmin: withRequestToken,
  polar: (page, ticket) => ({ polarUrl: `${page}?client_id=${ticket}&state=polarAdd` }),
  strava: (stravaUrl, client_id) => ({ stravaUrl, client_id }),
  garminhealth: withRequestToken,
  garmintraining: withRequestToken,
  mapmyride: (mapMyRideUrl, client_id) => ({ mapMyRideUrl, client_id }),
  wahoo: (page, client_id) => ({ wahooUrl: `${page}?scope=workouts`, client_id }),
  suunto: (suuntoUrl, client_id) => ({ suuntoUrl, client_id }),
  fitbit: (page, ticket) => ({ fitbitUrl: `${page}?client_id=${ticket}`, codeVerifier: randomUUID() }),
  zwift: (page, ticket) => ({ zwiftUrl: `${page}?client_id=${ticket}` }),
  coros: (corosUrl, client_id) => ({ corosUrl, client_id }),
};

/** A member has one exchange under way at a time. */
const exchanges: Table<{ athleteId: number; vendorId: number; ticket: string; expires: number }> = {
  name: 'device-exchanges',
  id: (exchange) => exchange.athleteId,
};

const vendorOf = (id: number) => vendorWithId(id) ?? refuse('This platform is not known.', 404);

/** The platform that has agreed. An exchange ends once, and for the member who began it. */
export function endExchange({ store, now }: Context, athleteId: number, request: Fields): DeviceConnection['vendor'] {
  const id = numberIn(request, 'deviceId');
  const exchange = store.get(exchanges, athleteId);
  const matches = exchange?.vendorId === id && exchange.ticket === (request['code'] ?? request['authorizedToken']);
  if (!matches || exchange.expires < now().getTime()) refuse('The device could not be connected. Please try again.');
  store.remove(exchanges, athleteId);
  return { id, name: vendorOf(id).wireName };
}

export function authorisationRoutes(router: Router, { store, now, siteUrl }: Context): void {
  router.athlete('GET', '/athletesvcs/athlete/device/requestToken/:vendorId', ({ caller, params }) => {
    const vendorId = numberIn(params, 'vendorId');
    const start = STARTS[vendorOf(vendorId).key]!;
    const ticket = randomUUID();
    store.put(exchanges, { athleteId: caller.id, vendorId, ticket, expires: now().getTime() + LIFETIME_MS });
    return start(siteUrl() + PAGE, ticket);
  });

  router.open('GET', PAGE, ({ query, reply }) => {
    const asked = writingIn(query, 'redirect_uri') || writingIn(query, 'oauth_callback');
    const token = optional(textIn, query, 'oauth_token');
    const answer: Record<string, string> = token
      ? { oauth_token: token, oauth_verifier: token }
      : { code: textIn(query, 'client_id') };
    // Only the path is taken from the request, so that this page leads to no other site.
    const back = new URL(siteUrl());
    back.pathname = URL.parse(asked)?.pathname ?? '/user/devices';
    back.search = String(new URLSearchParams({ ...answer, state: optional(textIn, query, 'state') ?? '' }));
    return reply.redirect(back.href);
  });
}
