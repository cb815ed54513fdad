import { type Account, accountByEmail, accountOf, accounts, athletes, updateProfile } from '../account/members.ts';
import { refuse, success } from '../kit/answers.ts';
import type { Context } from '../kit/area.ts';
import { textIn } from '../kit/fields.ts';
import type { Router } from '../kit/router.ts';
import type { Store } from '../kit/store.ts';
import { accountByLinkToken, issueLinkToken } from './mail-links.ts';

const USER = '/athletesvcs/athlete/user';

/** The address as it is stored. Refuses one that is malformed or that another member has. */
export function freeAddress(store: Store, typed: string, memberId?: number): string {
  const email = typed.trim().toLowerCase();
  if (email.length > 100 || !/^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(email)) refuse('Email is invalid.');
  const holder = accountByEmail(store, email);
  return holder && holder.id !== memberId ? refuse('Email is already registered.', 409) : email;
}

export function sendConfirmationMail(context: Context, account: Account): void {
  const query = new URLSearchParams({ email: account.email, token: issueLinkToken(context, account, 'confirm-email') });
  context.sendMail({
    to: account.email,
    subject: 'Confirm your email address',
    text: `Open this link to confirm your email address:\n${context.siteUrl()}/regconfirm?${query}`,
  });
}

/** A new address has to be confirmed anew. */
export function changeAddress(store: Store, athleteId: number, typed: string): void {
  const account = accountOf(store, athleteId);
  const email = freeAddress(store, typed, athleteId);
  if (email === account.email) return;
  store.put(accounts, { ...account, email });
  updateProfile(store, athleteId, { email, isEmailConfirmed: false });
}

export function emailRoutes(router: Router, context: Context): void {
  const { store } = context;

  router.open('POST', `${USER}/onboardEmailCheck`, ({ body }) => {
    freeAddress(store, textIn(body, 'email'));
    return success({ isAlreadyInKeap: false });
  });

  router.open('POST', `${USER}/resendverifyemail`, ({ body }) => {
    const account = accountByEmail(store, textIn(body, 'email'));
    if (account && store.get(athletes, account.id)) sendConfirmationMail(context, account);
    return success({ confirmationMessage: 'A verification email has been sent.' });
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
    changeAddress(store, caller.id, textIn(body, 'newEmail'));
    return success({ confirmationMessage: 'Your email address has been changed.' });
  });
}
