import { dayOf } from '#core/time/days';
import { refuse } from '../kit/answers.ts';
import { type Caller, requireInPerson } from '../kit/caller.ts';
import type { Context } from '../kit/context.ts';
import type { Store } from '../kit/store.ts';
import { accountByEmail, accountOf, accounts, plainAddress, updateProfile } from './members.ts';

/** The address as it is stored. Refuses one that is malformed or that a member has. */
export function freeAddress(store: Store, typed: string): string {
  const email = plainAddress(typed);
  if (email.length > 100 || /[,\p{Cc}]/u.test(email) || !/^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(email))
    refuse('Email is invalid.');
  return accountByEmail(store, email) ? refuse('Email is already registered.', 409) : email;
}

/** Each change sends a mail, to an address that the member may have named without owning it. */
const MOST_CHANGES_A_DAY = 10;

/** Whoever has the address can reset the password, so the old one is told. An athlete confirms the new one anew. */
export function changeAddress({ store, now, sendMail }: Context, caller: Caller, typed: string): string {
  const account = accountOf(store, caller.id);
  if (plainAddress(typed) === account.email) return account.email;
  requireInPerson(caller, 'change the email address');
  const email = freeAddress(store, typed);
  // By the server's clock: the member's own follows each change of the home address.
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
