import type { FastifyRequest } from 'fastify';
import { type Account, accountByEmail, plainAddress } from '../account/members.ts';
import { passwordMatches } from '../account/passwords.ts';
import type { Limit } from '../kit/limit.ts';
import type { Router } from '../kit/router.ts';
import type { Store } from '../kit/store.ts';
import { PASSWORD_TRIES } from './allowances.ts';

export interface CheckedPassword {
  email: string;
  matchedHash?: string;
}

/** Every place that takes an address and a password counts on the same limit, so that none adds tries. */
const limits = new WeakMap<Router, Limit>();

/** Gives the check for a handler's `prepare`. */
export function passwordCheckOf(router: Router, store: Store) {
  const tries = limits.get(router) ?? router.limit(PASSWORD_TRIES);
  limits.set(router, tries);

  return async (request: FastifyRequest, typedEmail: string, password: string): Promise<CheckedPassword> => {
    const email = plainAddress(typedEmail);
    const hash = accountByEmail(store, email)?.passwordHash;
    // With the hash in the subject, a member who was locked out gets in at once by a new password.
    await tries.count(request, `${email} ${hash}`);
    if (!(await passwordMatches(password, hash))) return { email };
    await tries.forgive(request);
    return { email, matchedHash: hash };
  };
}

/** For `handle`: the account whose password matched, unless that has been changed meanwhile. */
export function accountOpenedBy(store: Store, { email, matchedHash }: CheckedPassword): Account | undefined {
  const account = accountByEmail(store, email);
  return account?.passwordHash === matchedHash ? account : undefined;
}
