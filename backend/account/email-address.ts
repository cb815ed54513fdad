import { refuse } from '../kit/answers.ts';
import type { Store } from '../kit/store.ts';
import { accountByEmail, accountOf, accounts, updateProfile } from './members.ts';

/** The address as it is stored. Refuses one that is malformed or that another member has. */
export function freeAddress(store: Store, typed: string, memberId?: number): string {
  const email = typed.trim().toLowerCase();
  if (email.length > 100 || !/^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(email)) refuse('Email is invalid.');
  const holder = accountByEmail(store, email);
  return holder && holder.id !== memberId ? refuse('Email is already registered.', 409) : email;
}

/** A new address has to be confirmed anew. */
export function changeAddress(store: Store, athleteId: number, typed: string): void {
  const account = accountOf(store, athleteId);
  const email = freeAddress(store, typed, athleteId);
  if (email === account.email) return;
  store.put(accounts, { ...account, email });
  updateProfile(store, athleteId, { email, isEmailConfirmed: false });
}
