import { escapeHtml } from '#core/text';
import { accountOf } from '../account/members.ts';
import { Refusal } from '../kit/answers.ts';
import type { Context } from '../kit/context.ts';
import type { Router } from '../kit/router.ts';
import { plainPage } from './plain-page.ts';
import { callerOf } from './tokens.ts';

/**
 * The help desk sends members to this path. The application's page there stores the token in a cookie, and then
 * requests the same path from the back end. The cookie tells the two requests apart, and is deleted after one use.
 */
export const HELP_DESK_SIGN_ON = '/athletesvcs/zendesk/sso';

export function helpDeskRoutes(router: Router, context: Context): void {
  router.open('GET', HELP_DESK_SIGN_ON, ({ request, reply }) => {
    const token = /(?:^|; )accessToken=([^;]+)/.exec(request.headers.cookie ?? '')?.[1];
    if (!token) {
      reply.callNotFound();
      return reply;
    }

    reply.header('set-cookie', 'accessToken=; Path=/; Max-Age=0');
    try {
      const { email } = accountOf(context.store, callerOf(context, token).id);
      const text = `You are signed in as ${escapeHtml(email)}, but no help desk is set up for this installation.`;
      return plainPage(reply, 'Help desk', `<p>${text}</p><p><a href="${context.siteUrl()}/">Back to Korvid</a></p>`);
    } catch (failure) {
      if (!(failure instanceof Refusal)) throw failure;
      return reply.redirect(`${context.siteUrl()}/login?isSessionExpired=true`);
    }
  });
}
