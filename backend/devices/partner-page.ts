import type { FastifyReply } from 'fastify';
import { escapeHtml } from '#core/text';
import { connectionTo, PARTNER_PAGE, type Vendor, vendorNamed } from '#devices/vendors';
import { athletes } from '../account/members.ts';
import { Refusal, refuse } from '../kit/answers.ts';
import type { Context } from '../kit/context.ts';
import { choiceIn, type Fields, lineIn, textIn, writingIn } from '../kit/fields.ts';
import type { Router } from '../kit/router.ts';
import { accountOpenedBy, passwordCheckOf } from '../sign-in/password-check.ts';
import { plainField, plainPage } from '../sign-in/plain-page.ts';
import { connect, disconnect } from './connecting.ts';
import { standInNotice } from './consent-page.ts';

function partnerIn(params: Fields): Vendor {
  const vendor = vendorNamed(textIn(params, 'key'));
  return vendor?.partner ? vendor : refuse('This app is not known.', 404);
}

function form(reply: FastifyReply, vendor: Vendor, email = '', fault = ''): string {
  return plainPage(
    reply,
    `Connect ${vendor.name}`,
    `${standInNotice(vendor)}
    <p>Sign in with your Korvid account.</p>
    ${fault && `<p class="notice is-error" role="alert">${escapeHtml(fault)}</p>`}
    <form method="post">
      ${plainField('email', 'Email', `value="${escapeHtml(email)}" autocomplete="username"`)}
      ${plainField('password', 'Password', 'autocomplete="current-password"')}
      <button class="btn btn-primary btn-block" name="answer" value="connect">Connect</button>
      <button class="btn btn-default btn-block" name="answer" value="disconnect">Disconnect</button>
    </form>`,
  );
}

/**
 * Serves the page that stands in for the settings of partner apps. There, a member signs in to Korvid to connect the
 * app.
 */
export function partnerPageRoutes(router: Router, context: Context): void {
  const { store } = context;
  const checkPassword = passwordCheckOf(router, store);

  router.open('GET', `${PARTNER_PAGE}/:key`, ({ params, reply }) => form(reply, partnerIn(params)));

  router.open('POST', `${PARTNER_PAGE}/:key`, {
    // A person reads this answer, so a refusal, such as after too many attempts, is shown on the page.
    prepare: ({ body, request }) =>
      checkPassword(request, lineIn(body, 'email'), writingIn(body, 'password')).catch((failure: unknown) => {
        if (failure instanceof Refusal) return failure;
        throw failure;
      }),

    handle({ params, body, reply }, checked) {
      const vendor = partnerIn(params);
      const again = (status: number, fault: string) => form(reply.code(status), vendor, lineIn(body, 'email'), fault);
      if (checked instanceof Refusal) return again(checked.status, checked.message);
      const account = accountOpenedBy(store, checked);
      if (!account) return again(401, 'Email or password did not match.');
      if (!account.maySignIn) return again(403, 'This email is not yet verified.');
      const athlete = store.get(athletes, account.id);
      if (!athlete) return again(403, 'Only athletes can connect an app.');

      const answer = choiceIn(body, 'answer', ['connect', 'disconnect']);
      if (answer === 'disconnect') disconnect(store, athlete.id, vendor.partner!.id);
      else if (!connectionTo(athlete.connections, vendor.key)) connect(context, athlete.id, vendor.key);
      return plainPage(
        reply,
        `${vendor.name} is ${answer}ed`,
        '<p>You can close this window and return to Korvid.</p>',
      );
    },
  });
}
