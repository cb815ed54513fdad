import { dayOf } from '#core/time/days';
import { refuse } from '../kit/answers.ts';
import { type Caller, requireInPerson } from '../kit/caller.ts';
import type { Context } from '../kit/context.ts';
import type { Store } from '../kit/store.ts';
import { accountByEmail, accountOf, accounts, plainAddress, updateProfile } from './members.ts';

/** Returns the address in the form in which it is stored. Refuses it if it is malformed or already registered. */
export function freeAddress(store: Store, typed: string): string {
  const email = plainAddress(typed);
  if (email.length > 100 || /[,\p{Cc}]/u.test(email) || !/^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(email))
    refuse('Email is invalid.');
  return accountByEmail(store, email) ? refuse('Email is already registered.', 409) : email;
}

/**
 * How often a member can change the e-mail address in a day. Each change sends a mail, possibly to an address that the
 * member has entered but doesn't own.
 */
const MOST_CHANGES_A_DAY = 10;

/**
 * Changes the member's e-mail address. An athlete then has to confirm the new address. A mail about the change goes to
 * the old address, since whoever reads the mails to the new address can reset the password.
 */
export function changeAddress({ store, now, sendMail }: Context, caller: Caller, typed: string): string {
  const account = accountOf(store, caller.id);
  if (plainAddress(typed) === account.email) return account.email;
  requireInPerson(caller, 'change the email address');
  const email = freeAddress(store, typed);
  // Counts days by the server's clock: a member could change their own current day by moving the home address.
  const day = dayOf(now());
  const count = (account.addressChanges?.day === day ? account.addressChanges.count : 0) + 1;
  if (count > MOST_CHANGES_A_DAY) refuse('Too many attempts. Please try again tomorrow.', 429);

  store.put(accounts, { ...account, email, addressChanges: { day, count } });
  if (caller.kind === 'athlete') updateProfile(store, caller.id, { email, isEmailConfirmed: false });
  sendMail({
    to: account.email,
    subject: 'Your email address has been changed',
    text: `Your Korvid account now has the address ${email}. If this was not you, please write to support.`,
  });
  return email;
}
