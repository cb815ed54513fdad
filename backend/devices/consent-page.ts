import type { FastifyReply } from 'fastify';
import type { DevicePermission } from '#core/profile/account.records';
import { escapeHtml } from '#core/text';
import { CONSENT_PAGE, type Vendor } from '#devices/vendors';
import { PERMISSIONS_OF } from '../account/connections.ts';
import type { Context } from '../kit/context.ts';
import { choiceIn, lineIn, writingIn } from '../kit/fields.ts';
import type { Router } from '../kit/router.ts';
import { plainPage } from '../sign-in/plain-page.ts';
import { dropExchange, grantExchange, knownPlatform, undecidedExchange } from './exchanges.ts';

const DEVICES_SCREEN = '/user/devices';

const LABELS: Record<DevicePermission, string> = {
  ACTIVITY_EXPORT: 'Activities',
  HEALTH_EXPORT: 'Health data',
  WORKOUT_IMPORT: 'Training: receive planned workouts',
};

export const standInNotice = ({ name }: Vendor): string =>
  `<p>This page is a stand-in for ${name}. No data will flow between ${name} and Korvid.</p>`;

function consentForm(vendor: Vendor, carried: Record<string, string>): string {
  const fields = Object.entries(carried).map(
    ([name, value]) => `<input type="hidden" name="${name}" value="${escapeHtml(value)}">`,
  );
  const ticks = PERMISSIONS_OF[vendor.key]?.map(
    (permission) =>
      `<label class="check"><input type="checkbox" name="${permission}" checked>${LABELS[permission]}</label>`,
  );
  return `<form method="post" action="${CONSENT_PAGE}">
    ${fields.join('')}
    ${ticks ? `<fieldset><legend>Permissions for Korvid</legend>${ticks.join('')}</fieldset>` : ''}
    <button class="btn btn-primary btn-block" name="answer" value="allow">Allow</button>
    <button class="btn btn-default btn-block" name="answer" value="deny">Deny</button>
  </form>`;
}

/** Serves the page that stands in for the authorisation pages of all platforms. */
export function consentPageRoutes(router: Router, context: Context): void {
  const { store, siteUrl } = context;
  const overPage = (reply: FastifyReply) =>
    plainPage(
      reply.code(404),
      'This request is no longer valid',
      `<p><a href="${siteUrl()}${DEVICES_SCREEN}">Back to Korvid</a></p>`,
    );

  router.open('GET', CONSENT_PAGE, ({ query, reply }) => {
    const exchange = undecidedExchange(context, lineIn(query, 'oauth_token') || lineIn(query, 'client_id'));
    if (!exchange) return overPage(reply);
    const vendor = knownPlatform(exchange.vendorId);
    const form = consentForm(vendor, {
      ticket: exchange.ticket,
      state: writingIn(query, 'state'),
      returnTo: writingIn(query, 'redirect_uri') || writingIn(query, 'oauth_callback'),
    });
    return plainPage(reply, `Connect ${vendor.name}`, standInNotice(vendor) + form);
  });

  router.open('POST', CONSENT_PAGE, ({ body, reply }) => {
    const exchange = undecidedExchange(context, lineIn(body, 'ticket'));
    if (!exchange) return overPage(reply);
    const vendor = knownPlatform(exchange.vendorId);
    const state = writingIn(body, 'state');

    // Only the path is taken from the request, so that this page can't redirect to another site.
    const back = new URL(siteUrl());
    back.pathname = URL.parse(writingIn(body, 'returnTo'))?.pathname ?? DEVICES_SCREEN;
    const sendBack = (answer: Record<string, string>) =>
      reply.redirect(`${back.href}?${new URLSearchParams({ ...answer, state })}`, 303);

    if (choiceIn(body, 'answer', ['allow', 'deny']) === 'deny') {
      dropExchange(store, exchange);
      return sendBack({ error: 'access_denied' });
    }
    const ticked = PERMISSIONS_OF[vendor.key]?.filter((permission) => body[permission]) ?? [];
    const code = grantExchange(context, exchange, ticked);
    return sendBack(
      vendor.exchange?.protocol === 'oauth1' ? { oauth_token: exchange.ticket, oauth_verifier: code } : { code },
    );
  });
}
