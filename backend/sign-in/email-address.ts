import { changeAddress, freeAddress } from '../account/email-address.ts';
import { type Account, accountByEmail, accounts, athletes, plainAddress, updateProfile } from '../account/members.ts';
import { refuse, success } from '../kit/answers.ts';
import type { Context } from '../kit/context.ts';
import { textIn } from '../kit/fields.ts';
import type { Router } from '../kit/router.ts';
import { ADDRESS_CHECKS, MAILS } from './allowances.ts';
import { accountByLinkToken, issueLinkToken } from './mail-links.ts';

const USER = '/athletesvcs/athlete/user';

export function sendConfirmationMail(context: Context, account: Account): void {
  const query = new URLSearchParams({ email: account.email, token: issueLinkToken(context, account, 'confirm-email') });
  context.sendMail({
    to: account.email,
    subject: 'Confirm your email address',
    text: `Open this link to confirm your email address:\n${context.siteUrl()}/regconfirm?${query}`,
  });
}

export function emailRoutes(router: Router, context: Context): void {
  const { store } = context;
  const [checks, mails] = [router.limit(ADDRESS_CHECKS), router.limit(MAILS)];

  router.open('POST', `${USER}/onboardEmailCheck`, {
    prepare: ({ request }) => checks.count(request),
    handle({ body }) {
      freeAddress(store, textIn(body, 'email'));
      return success({ isAlreadyInKeap: false });
    },
  });

  router.open('POST', `${USER}/resendverifyemail`, {
    prepare: ({ body, request }) => mails.count(request, plainAddress(textIn(body, 'email'))),
    handle({ body }) {
      const account = accountByEmail(store, textIn(body, 'email'));
      if (account && store.get(athletes, account.id)) sendConfirmationMail(context, account);
      return success({ confirmationMessage: 'A verification email has been sent' });
    },
  });

  router.open('POST', `${USER}/confirmemail`, ({ body }) => {
    const account =
      accountByLinkToken(context, body['confirmToken'], 'confirm-email') ??
      refuse('This link is no longer valid.', 200, '400');
    store.put(accounts, { ...account, maySignIn: true });
    updateProfile(store, account.id, { isEmailConfirmed: true });
    return success({ confirmationMessage: 'Email Verified!' });
  });

  router.athlete('POST', '/athletesvcs/member/changeEmail', ({ caller, body }) => {
    changeAddress(context, caller, textIn(body, 'newEmail'));
    return success({ confirmationMessage: 'Your email address has been changed.' });
  });
}
