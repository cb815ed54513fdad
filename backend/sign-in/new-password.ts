import type { FastifyReply } from 'fastify';
import { escapeHtml } from '#core/text';
import { type Account, accountByEmail, accountOf, accounts, plainAddress } from '../account/members.ts';
import { refuse, success } from '../kit/answers.ts';
import { requireInPerson } from '../kit/caller.ts';
import type { Context } from '../kit/context.ts';
import { textIn } from '../kit/fields.ts';
import { languageOf } from '../kit/language.ts';
import type { Call, Router } from '../kit/router.ts';
import { MAILS, PASSWORD_TRIES } from './allowances.ts';
import { accountByLinkToken, issueLinkToken, revokeLinks } from './mail-links.ts';
import { hashPassword, isGoodPassword, PASSWORD_RULE, passwordMatches } from '../account/passwords.ts';
import { plainField, plainPage } from './plain-page.ts';
import { revokeTokens } from './tokens.ts';

const PAGE = '/athletesvcs/athlete/user/new-password';
const WRONG_PASSWORD = {
  en: 'The current password is not correct.',
  es: 'La contraseña actual no es correcta.',
  de: 'Das aktuelle Passwort stimmt nicht.',
};
const CHANGED = {
  en: 'Your password has been changed.',
  es: 'Tu contraseña se ha cambiado.',
  de: 'Dein Passwort wurde geändert.',
};

function form(reply: FastifyReply, token: unknown, title: string): string {
  return plainPage(
    reply,
    title,
    `<p>${PASSWORD_RULE}</p>
    <form method="post" action="${PAGE}">
      <input type="hidden" name="token" value="${escapeHtml(String(token))}">
      ${plainField('password', 'New password', 'autocomplete="new-password" minlength="8"')}
      <button class="btn btn-danger btn-block">Save</button>
    </form>`,
  );
}

/** Refuses a change of password. The reason is also sent as the error code, because the client shows the code. */
const refuseChange = (reason: string): never => refuse(reason, 400, reason);

export function passwordRoutes(router: Router, context: Context): void {
  const { store } = context;
  const [mails, tries] = [router.limit(MAILS), router.limit(PASSWORD_TRIES)];
  const linkTo = (path: string, label: string) => `<p><a href="${context.siteUrl()}${path}">${label}</a></p>`;
  const spentLink = (reply: FastifyReply) =>
    plainPage(reply, 'This link is no longer valid', linkTo('/forgot-password', 'Ask for a new one'));

  function setPassword(account: Account, passwordHash: string, sparedToken?: string): void {
    store.put(accounts, { ...account, passwordHash });
    revokeLinks(store, account.id, 'new-password');
    revokeTokens(store, account.id, sparedToken);
  }

  // Only sends a mail. The answer is the same for an unknown address, so that it doesn't reveal who is a member.
  router.open('POST', '/athletesvcs/athlete/user/resetpassword', {
    prepare: ({ body, request }) => mails.count(request, plainAddress(textIn(body, 'email'))),
    handle({ body }) {
      const account = accountByEmail(store, textIn(body, 'email'));
      if (account) {
        const link = `${context.backendUrl()}${PAGE}?token=${issueLinkToken(context, account, 'new-password')}`;
        context.sendMail({
          to: account.email,
          subject: 'Reset your password',
          text: `Open this link within an hour to choose a new password:\n${link}\nIf you did not ask for it, do nothing.`,
        });
      }
      return success({ confirmationMessage: 'A password reset email has been sent.' });
    },
  });

  router.open('GET', PAGE, ({ query: { token }, reply }) =>
    accountByLinkToken(context, token, 'new-password') ? form(reply, token, 'Choose a new password') : spentLink(reply),
  );

  router.open('POST', PAGE, {
    async prepare({ body: { token, password } }) {
      const isGood = typeof password === 'string' && isGoodPassword(password);
      return isGood && accountByLinkToken(context, token, 'new-password') ? hashPassword(password) : undefined;
    },
    handle({ body: { token }, reply }, passwordHash) {
      const account = accountByLinkToken(context, token, 'new-password');
      if (!account) return spentLink(reply);
      if (!passwordHash) return form(reply, token, 'Please choose another password');
      setPassword(account, passwordHash);
      return plainPage(reply, 'Your password has been changed', linkTo('/login', 'Login'));
    },
  });

  const changePassword = {
    async prepare({ caller, params, body, request }: Call) {
      if (Number(params['memberId'] ?? params['coachId']) !== caller.id) refuse('This belongs to another member.', 403);
      requireInPerson(caller, 'change the password');
      const [oldPassword, password] = [textIn(body, 'oldPassword'), textIn(body, 'newPassword')];
      const oldHash = accountOf(store, caller.id).passwordHash;
      await tries.count(request, oldHash);
      const mayChange = await passwordMatches(oldPassword, oldHash);
      // Whether an earlier request has already changed the password: its answer was lost, or the button was pressed
      // twice.
      const isChanged = !mayChange && (await passwordMatches(password, oldHash));
      if (!mayChange && !isChanged) refuseChange(WRONG_PASSWORD[languageOf(request)]);
      await tries.forgive(request);
      if (isChanged) return { oldHash };
      if (password !== body['newPasswordRepeat']) refuseChange('The new passwords do not match.');
      if (!isGoodPassword(password)) refuseChange(PASSWORD_RULE);
      return { oldHash, newHash: await hashPassword(password) };
    },
    handle({ caller, token, request }: Call, { oldHash, newHash }: { oldHash: string; newHash?: string }) {
      const account = accountOf(store, caller.id);
      if (account.passwordHash !== oldHash) refuseChange(WRONG_PASSWORD[languageOf(request)]);
      if (newHash) setPassword(account, newHash, token);
      return success(CHANGED[languageOf(request)]);
    },
  };

  router.member('POST', '/athletesvcs/member/:memberId/change-password', changePassword);
  router.coach('POST', '/athletesvcs/coach/:coachId/change-password', changePassword);
}
